import { buffer } from 'node:stream/consumers';
import { fontFile, runsOf, Weight } from './pdf-fonts';

export interface PdfTable {
  readonly head?: readonly string[];
  readonly rows: readonly (readonly string[])[];
  /** How many columns at the end hold figures: they are narrow and aligned to the right. */
  readonly figures?: number;
}

/** A string is a paragraph of plain text. */
export type PdfBlock = string | { readonly heading: string } | PdfTable;

interface Style {
  readonly weight: Weight;
  readonly size: number;
}

interface Cell {
  readonly text: string;
  readonly x: number;
  readonly width: number;
  readonly isRight?: boolean;
}

const TITLE: Style = { weight: 'Bold', size: 20 };
const HEADING: Style = { weight: 'Bold', size: 13 };
const TABLE_HEAD: Style = { weight: 'Bold', size: 9.5 };
const BODY: Style = { weight: 'Regular', size: 9.5 };
const LINE_HEIGHT = 1.3;
const [MARGIN, GAP, PADDING, FIGURE_WIDTH] = [50, 8, 5, 80];
const [LOGO_WIDTH, LOGO_HEIGHT] = [160, 56];

/** An A4 document of as many pages as it takes: invoices, receipts, plans. A logo is a PNG or JPEG. */
export async function pdf(
  title: string,
  blocks: readonly PdfBlock[] = [],
  logo?: Uint8Array,
): Promise<Uint8Array<ArrayBuffer>> {
  const { default: PDFDocument } = await import('pdfkit');
  const document = new PDFDocument({ size: 'A4', margin: MARGIN, info: { Title: title } });
  const writer = new Writer(document);
  if (logo) writer.logo(logo);
  writer.paragraph(title, TITLE);
  for (const block of blocks) {
    if (typeof block === 'string') writer.paragraph(block, BODY);
    else if ('heading' in block) writer.heading(block.heading);
    else writer.table(block);
  }
  document.end();
  return new Uint8Array(await buffer(document));
}

/** Lays out lines itself: pdfkit has no font fallback, and a name such as "Łukasz" needs two font files. */
class Writer {
  private readonly document: PDFKit.PDFDocument;
  private readonly width: number;
  private y = MARGIN;

  constructor(document: PDFKit.PDFDocument) {
    this.document = document;
    this.width = document.page.width - 2 * MARGIN;
    // Both weights have one PostScript name, and pdfkit would merge them unless another font holds that name already.
    document.registerFont('Inter-Regular', 'Courier').font('Inter-Regular');
  }

  logo(image: Uint8Array): void {
    this.document.image(Buffer.from(image), MARGIN, this.y, { fit: [LOGO_WIDTH, LOGO_HEIGHT] });
    this.y += LOGO_HEIGHT + 2 * GAP;
  }

  paragraph(text: string, style: Style): void {
    this.row([{ text, x: MARGIN, width: this.width }], style);
    this.y += GAP;
  }

  heading(text: string): void {
    this.y += GAP;
    // Never the last line of a page.
    this.makeRoom(5 * HEADING.size);
    this.paragraph(text, HEADING);
  }

  table({ head, rows, figures = 0 }: PdfTable): void {
    const all = head ? [head, ...rows] : rows;
    const columns = Math.max(0, ...all.map(({ length }) => length));
    const texts = columns - figures;
    const textWidth = (this.width - figures * FIGURE_WIDTH) / Math.max(1, texts);
    const cellOf = (text: string, index: number): Cell =>
      index < texts
        ? { text, x: MARGIN + index * textWidth + PADDING, width: textWidth - 2 * PADDING }
        : {
            text,
            x: MARGIN + this.width - (columns - index) * FIGURE_WIDTH + PADDING,
            width: FIGURE_WIDTH - 2 * PADDING,
            isRight: true,
          };
    for (const row of all) {
      this.y += PADDING;
      this.row(row.map(cellOf), row === head ? TABLE_HEAD : BODY);
      this.y += PADDING;
      this.document.rect(MARGIN, this.y, this.width, 0).lineWidth(0.5).stroke('#c5cbd6');
    }
    this.y += GAP;
  }

  /** Cells side by side, line by line, so that a tall one continues on the next page. */
  private row(cells: readonly Cell[], style: Style): void {
    const wrapped = cells.map((cell) => ({ ...cell, lines: this.wrap(cell, style) }));
    const count = Math.max(1, ...wrapped.map(({ lines }) => lines.length));
    const height = style.size * LINE_HEIGHT;
    for (let index = 0; index < count; index++) {
      this.makeRoom(height);
      for (const { lines, x, width, isRight } of wrapped) {
        const line = lines[index]?.trimEnd() ?? '';
        this.print(line, isRight ? x + width - this.widthOf(line, style) : x, style);
      }
      this.y += height;
    }
  }

  /** Breaks between words, and inside a word that is wider than the cell. */
  private wrap({ text, width }: Cell, style: Style): string[] {
    const fits = (line: string) => this.widthOf(line.trimEnd(), style) <= width;
    return text.split(/\r?\n/).flatMap((paragraph) => {
      const words = paragraph.replace(/\p{Cc}/gu, ' ').split(/(?<= )/);
      const lines: string[] = [];
      let line = '';
      for (const piece of words.flatMap((word) => (fits(word) ? word : Array.from(word)))) {
        if (line && !fits(line + piece)) {
          lines.push(line);
          line = '';
        }
        line += piece;
      }
      return [...lines, line];
    });
  }

  private print(line: string, x: number, style: Style): void {
    for (const { subset, text } of runsOf(line)) {
      x += this.withFont(subset, style).text(text, x, this.y, { lineBreak: false }).widthOfString(text);
    }
  }

  private widthOf(line: string, style: Style): number {
    return runsOf(line).reduce(
      (total, { subset, text }) => total + this.withFont(subset, style).widthOfString(text),
      0,
    );
  }

  /** Always a named instance: pdfkit can't embed a WOFF2 file as it is. */
  private withFont(subset: string, { weight, size }: Style): PDFKit.PDFDocument {
    const name = `${subset} ${weight}`;
    return this.document.registerFont(name, fontFile(subset), weight).font(name, size);
  }

  private makeRoom(height: number): void {
    if (this.y + height <= this.document.page.height - MARGIN) return;
    this.document.addPage();
    this.y = MARGIN;
  }
}
