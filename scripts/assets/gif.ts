/** A still GIF of flat artwork: the 256 most frequent colours, every other one as the nearest of these. */
export function encodeGif(width: number, height: number, rgba: number[]): Buffer {
  // Packs each pixel into one number, red in the high byte, so that 255, 128, 0 becomes 0xff8000
  // and can serve as a map key. The fourth byte, alpha, is dropped.
  const pixels = Array.from(
    { length: width * height },
    (_, i) => (rgba[i * 4]! << 16) | (rgba[i * 4 + 1]! << 8) | rgba[i * 4 + 2]!,
  );
  const counts = new Map<number, number>();
  for (const colour of pixels) counts.set(colour, (counts.get(colour) ?? 0) + 1);
  // The sort is stable: colours that are equally frequent keep the order in which they first
  // appear.
  const palette = [...counts.keys()].sort((a, b) => counts.get(b)! - counts.get(a)!).slice(0, 256);
  // The nearest entry is looked up once for each distinct colour rather than for each pixel.
  const indexes = new Map([...counts.keys()].map((colour) => [colour, nearest(palette, colour)]));

  // The table has its full 768 bytes even for fewer colours, because 0xf7 below announces 256
  // entries.
  const colours = Buffer.alloc(256 * 3);
  palette.forEach((colour, i) => colours.writeUIntBE(colour, i * 3, 3));
  const screen = Buffer.from([...word(width), ...word(height), 0xf7, 0, 0]);
  const image = Buffer.from([0x2c, 0, 0, 0, 0, ...word(width), ...word(height), 0, 8]);
  const data = compress(pixels.map((colour) => indexes.get(colour)!));
  // The 0 ends the chain of data blocks, and 0x3b ends the file.
  return Buffer.concat([Buffer.from('GIF89a'), screen, colours, image, ...blocks(data), Buffer.from([0, 0x3b])]);
}

/**
 * Two bytes, the low one first: 300 becomes 44, 1. Sizes must stay below 65536.
 */
const word = (value: number) => [value & 255, value >> 8];

function nearest(palette: number[], colour: number): number {
  const distance = (other: number) =>
    [16, 8, 0].reduce((sum, shift) => sum + (((colour >> shift) & 255) - ((other >> shift) & 255)) ** 2, 0);
  // Only a strictly smaller distance replaces the best, so a tie goes to the more frequent colour.
  return palette.reduce((best, other, i) => (distance(other) < distance(palette[best]!) ? i : best), 0);
}

/**
 * GIF wants its data in blocks of at most 255 bytes, each after its length: 600 bytes become 255,
 * 255 and 90.
 */
function blocks(data: Buffer): Buffer[] {
  const result: Buffer[] = [];
  for (let i = 0; i < data.length; i += 255) {
    const block = data.subarray(i, i + 255);
    result.push(Buffer.from([block.length]), block);
  }
  return result;
}

/** GIF's variable-length LZW for eight-bit indexes. */
function compress(indexes: number[]): Buffer {
  const clear = 256;
  const end = 257;
  const bytes: number[] = [];
  let bits = 0;
  let bitCount = 0;
  let size = 9;
  let known = new Map<number, number>();
  const write = (code: number) => {
    // Codes are packed from the lowest bit upwards. Fewer than 8 bits are left over from the last
    // code, so with 12 new ones the number stays far below 32 bits.
    bits |= code << bitCount;
    for (bitCount += size; bitCount >= 8; bitCount -= 8, bits >>= 8) bytes.push(bits & 255);
  };

  write(clear);
  let run = indexes[0]!;
  for (const index of indexes.slice(1)) {
    // A run is known by its code, and the index fits in the low eight bits, so no two pairs share
    // a key.
    const key = (run << 8) | index;
    const longer = known.get(key);
    if (longer !== undefined) {
      run = longer;
      continue;
    }
    write(run);
    const next = end + 1 + known.size;
    if (next < 4096) {
      known.set(key, next);
      // Code 512 is the first that needs ten bits, so the width grows as soon as it is given out.
      if (next === 1 << size) size++;
    } else {
      // Twelve bits are the limit. The clear code still goes out in the old width, and only then
      // do table and width start afresh.
      write(clear);
      known = new Map();
      size = 9;
    }
    run = index;
  }
  write(run);
  write(end);
  return Buffer.from([...bytes, bits & 255]);
}
