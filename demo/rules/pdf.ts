import { buffer } from 'node:stream/consumers';

export interface PdfTable {
  readonly head?: readonly string[];
  readonly rows: readonly (readonly string[])[];
  /** So many columns at the end hold figures: they are narrow and aligned to the right. */
  readonly figures?: number;
}

/** A string is a paragraph of plain text. */
export type PdfBlock = string | { readonly heading: string } | PdfTable;

const [REGULAR, BOLD] = ['Helvetica', 'Helvetica-Bold'];
const FIGURE_WIDTH = 80;
const LOGO_BOX: [number, number] = [160, 56];

/** The built-in fonts have Western European letters only. Others lose their accent, or become "?". */
const NOT_PRINTABLE = /[^\n\x20-\x7e\xa0-\xff€‘’“”•–—…]/gu;
const printable = (text: string) =>
  text
    .replace(/\r/g, '')
    .replace(/\t/g, ' ')
    .replace(NOT_PRINTABLE, (sign) => /^[a-z]/i.exec(sign.normalize('NFD'))?.[0] ?? '?');

/** An A4 document of as many pages as it takes: invoices, receipts, plans. A logo is a PNG or JPEG. */
export async function pdf(
  title: string,
  blocks: readonly PdfBlock[] = [],
  logo?: Uint8Array,
): Promise<Uint8Array<ArrayBuffer>> {
  const { default: PDFDocument } = await import('pdfkit');
  const document = new PDFDocument({ size: 'A4', margin: 50, info: { Title: title } });
  if (logo) document.image(Buffer.from(logo), { fit: LOGO_BOX }).moveDown(1);
  document.font(BOLD, 20).text(printable(title)).moveDown(0.5);
  for (const block of blocks) {
    document.font(REGULAR, 10);
    if (typeof block === 'string') document.text(printable(block));
    else if ('heading' in block) document.moveDown(0.5).font(BOLD, 13).text(printable(block.heading));
    else if (block.head || block.rows.length) document.table(tableOf(block));
    document.moveDown(0.6);
  }
  document.end();
  return new Uint8Array(await buffer(document));
}

function tableOf({ head, rows, figures = 0 }: PdfTable): PDFKit.Mixins.TableOptionsWithData {
  const columns = Math.max(head?.length ?? 0, ...rows.map(({ length }) => length));
  const isFigure = Array.from({ length: columns }, (_, index) => index >= columns - figures);
  const cellsOf = (row: readonly string[], src: string): PDFKit.Mixins.CellOptions[] =>
    isFigure.map((is, index) => ({
      text: printable(row[index] ?? ''),
      font: { src },
      align: { x: is ? 'right' : 'left' },
    }));
  return {
    data: [...(head ? [cellsOf(head, BOLD)] : []), ...rows.flatMap(splitRow).map((row) => cellsOf(row, REGULAR))],
    columnStyles: isFigure.map((is) => (is ? FIGURE_WIDTH : '*')),
    defaultStyle: { border: [0, 0, 0.5, 0], borderColor: '#c5cbd6', padding: 5 },
  };
}

/** pdfkit cuts off a cell that is taller than a page, so a very long one continues in further rows. */
function splitRow(row: readonly string[]): string[][] {
  const cells = row.map((cell) =>
    (cell.match(/(?:[^\n]*(?:\n|$)){1,20}/g) ?? []).flatMap(
      (lines) => lines.match(/.{1,500}(?:\s|$)|.{1,500}/gs) ?? [],
    ),
  );
  const length = Math.max(1, ...cells.map((parts) => parts.length));
  return Array.from({ length }, (_, index) => cells.map((parts) => parts[index] ?? ''));
}
