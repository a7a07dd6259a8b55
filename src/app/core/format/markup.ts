const ESCAPES: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** The server sends some texts as numbers, whatever their type says. */
function escape(text: string): string {
  return String(text ?? '').replace(/[&<>"']/g, (sign) => ESCAPES[sign] ?? sign);
}

/**
 * A text that may be shown as HTML. Only the functions below make one, so a name typed by somebody, or an error of the
 * server, can never become markup: where a plain string is given, it is shown as the text it is.
 * Whatever shows a `Markup` sanitises it once more.
 */
export class Markup {
  private constructor(private readonly text: string) {}

  toString(): string {
    return this.text;
  }

  /** Internal to this file. */
  static of(text: string): Markup {
    return new Markup(text);
  }
}

export type Text = string | Markup;

/** Markup written by us. An inserted string is treated as a name (see `nameHtml`); inserted markup stays as it is. */
export function html(parts: TemplateStringsArray, ...values: readonly (Text | number | null | undefined)[]): Markup {
  return Markup.of(parts.reduce((all, part, index) => all + nameHtml(values[index - 1]).toString() + part));
}

const BARE_TAG = /(<\/?(?:b|strong|i|em|span)>|<br\s*\/?>)/i;
const ESCAPED_REFERENCE = /&amp;(#\d+|#x[\da-f]+|[a-z][a-z\d]*);/gi;

/**
 * A name or title, or a server message that may quote one. Character references and bare `b`, `strong`, `i`, `em`,
 * `span` and `br` work; everything else shows as text, so it can never become a link or an image.
 */
export function nameHtml(name: Text | number | null | undefined): Markup {
  if (name instanceof Markup) return name;
  // Text and tags alternate. A tag without its partner stays text: it would format what follows the name.
  const pieces = String(name ?? '').split(BARE_TAG);
  const shown = pieces.map((piece) => escape(piece).replace(ESCAPED_REFERENCE, '&$1;'));
  const open: number[] = [];
  for (let index = 1; index < pieces.length; index += 2) {
    const tag = pieces[index]!.toLowerCase();
    if (tag.startsWith('<br')) shown[index] = '<br />';
    else if (!tag.startsWith('</')) open.push(index);
    else if (pieces[open.at(-1) ?? -1]?.toLowerCase() === tag.replace('/', '')) {
      shown[open.pop()!] = tag.replace('/', '');
      shown[index] = tag;
    }
  }
  return Markup.of(shown.join(''));
}

/** A plain text with its line breaks. Markup stays as it is. */
export function lines(text: Text): Markup {
  return text instanceof Markup ? text : Markup.of(escape(text).replace(/\r?\n/g, '<br />'));
}

export function joinMarkup(parts: readonly Text[], between = '<br/>'): Markup {
  return Markup.of(parts.map(markupOf).join(between));
}

/** A text in the pieces between which a line may end. */
export function splitMarkup(text: Text | null | undefined, between: string): readonly Markup[] {
  return nameHtml(text)
    .toString()
    .split(between)
    .map((piece) => Markup.of(piece));
}

function markupOf(value: Text): string {
  return value instanceof Markup ? value.toString() : escape(value);
}
