import { crc32, deflateSync } from 'node:zlib';

const SIZE = 96;

/** A portrait in two colours, so that some people have a photo and others their initials. */
export function portrait(hue: number): Uint8Array<ArrayBuffer> {
  const [ground, figure] = [rgb(hue, 0.5, 0.82), rgb(hue + 0.1, 0.45, 0.42)];
  return png((x, y) => {
    const isHead = Math.hypot(x - SIZE / 2, y - SIZE * 0.38) < SIZE * 0.18;
    const isBody = Math.hypot((x - SIZE / 2) / 1.1, y - SIZE * 1.02) < SIZE * 0.36;
    return isHead || isBody ? figure : ground;
  });
}

/** A white dumbbell on a coloured square, as a business's logo. */
export function logo(hue: number): Uint8Array<ArrayBuffer> {
  const [ground, figure] = [rgb(hue, 0.55, 0.45), [255, 255, 255]];
  return png((x, y) => {
    const [across, up] = [Math.abs(x + 0.5 - SIZE / 2), Math.abs(y + 0.5 - SIZE / 2)];
    const isWeight = (across > 16 && across < 25 && up < 22) || (across > 27 && across < 34 && up < 14);
    return isWeight || (across < 38 && up < 4) ? figure : ground;
  });
}

/** A T-shirt on a pale ground, as a product's photo. */
export function shirt(hue: number): Uint8Array<ArrayBuffer> {
  const [ground, figure] = [rgb(hue, 0.5, 0.93), rgb(hue, 0.55, 0.55)];
  return png((x, y) => {
    const across = Math.abs(x + 0.5 - SIZE / 2);
    const isBelowShoulder = y > 16 + across / 4 && Math.hypot(across, y - 16) > 9;
    const isTrunk = across < 21 && y < 80;
    const isSleeve = across - y < 2 && across + y < 72 && y - across < 20;
    return isBelowShoulder && (isTrunk || isSleeve) ? figure : ground;
  });
}

function png(colorAt: (x: number, y: number) => readonly number[]): Uint8Array<ArrayBuffer> {
  const rows = Buffer.alloc(SIZE * (SIZE * 3 + 1));
  for (let y = 0; y < SIZE; y++) {
    for (let x = 0; x < SIZE; x++) rows.set(colorAt(x, y), y * (SIZE * 3 + 1) + 1 + x * 3);
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(SIZE, 0);
  header.writeUInt32BE(SIZE, 4);
  header.set([8, 2, 0, 0, 0], 8);
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  const parts = [signature, chunk('IHDR', header), chunk('IDAT', deflateSync(rows)), chunk('IEND', Buffer.alloc(0))];
  return new Uint8Array(Buffer.concat(parts));
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), data]);
  const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)];
  length.writeUInt32BE(data.length);
  check.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, check]);
}

function rgb(hue: number, saturation: number, lightness: number): number[] {
  const strength = saturation * Math.min(lightness, 1 - lightness);
  return [0, 8, 4].map((shift) => {
    const part = (shift + hue * 12) % 12;
    return Math.round(255 * (lightness - strength * Math.max(-1, Math.min(part - 3, 9 - part, 1))));
  });
}

/** A page with a title, written by hand: loading pdfkit for the sample's documents would slow every start. */
export function titlePage(title: string): Uint8Array<ArrayBuffer> {
  const write = (text: string) => `(${text.replace(/[\\()]/g, '\\$&').replace(/[^\x20-\x7e]/g, '?')}) Tj`;
  const text = `BT /F 20 Tf 60 780 Td ${write(title)} ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  const trailer = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF`;
  return new Uint8Array(Buffer.from(file + table + trailer, 'latin1'));
}
