import { readFileSync } from 'node:fs';
import type { Db } from '../records/db';

/** Keeps a drawing for the screen under its name. */
export function storeDrawing(db: Db, name: string, svg: string): string {
  const address = `files/${name}.svg`;
  db.files.add({ address, type: 'image/svg+xml', bytes: new TextEncoder().encode(svg) });
  return address;
}

/** Pictures in place of uploaded photos, and for printed documents. */
export const picture = (name: 'posture' | 'logo'): Uint8Array<ArrayBuffer> =>
  new Uint8Array(readFileSync(new URL(`pictures/${name}.png`, import.meta.url)));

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
