/** White where that reads well (4.5 to 1) on this hex colour, else black, which then always does. */
export function readableOn(color: string): string {
  const digits = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(color.trim())?.[1];
  if (!digits) return '#fff';
  const [red, green, blue] = (digits.length === 3 ? digits.replace(/./g, '$&$&') : digits).match(/../g)!.map(linear);
  const luminance = 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!;
  return 1.05 / (luminance + 0.05) >= 4.5 ? '#fff' : '#000';
}

function linear(pair: string): number {
  const share = parseInt(pair, 16) / 255;
  return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
}
