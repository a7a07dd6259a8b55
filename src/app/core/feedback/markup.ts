const ESCAPES: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

function escape(text: string): string {
  return text.replace(/[&<>"']/g, (sign) => ESCAPES[sign] ?? sign);
}

/**
 * A text that may be shown as HTML. Only the functions below make one, so a name typed by somebody, or an error of the
 * service, can never become markup: where a plain string is given, it is shown as the text it is.
 * Whatever shows a `Markup` sanitises it once more.
 */
export class Markup {
  private constructor(private readonly text: string) {}

  toString(): string {
    return this.text;
  }

  /** For this file alone. */
  static of(text: string): Markup {
    return new Markup(text);
  }
}

export type Text = string | Markup;

/** Markup written by us. Every inserted value is escaped, unless it is markup itself. */
export function html(parts: TemplateStringsArray, ...values: readonly (Text | number | null | undefined)[]): Markup {
  return Markup.of(parts.reduce((all, part, index) => all + markupOf(values[index - 1] ?? '') + part));
}

/** HTML that the business wrote and the service keeps (descriptions, terms): shown sanitised, formatting kept. */
export function serviceHtml(text: string | null | undefined): Markup {
  return Markup.of(text ?? '');
}

/** A plain text with its line breaks. Markup stays as it is. */
export function lines(text: Text): Markup {
  return text instanceof Markup ? text : Markup.of(escape(text).replace(/\r?\n/g, '<br />'));
}

export function joinMarkup(parts: readonly Text[], between = '<br/>'): Markup {
  return Markup.of(parts.map(markupOf).join(between));
}

function markupOf(value: Text | number): string {
  return value instanceof Markup ? value.toString() : escape(String(value));
}
