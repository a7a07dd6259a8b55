import { html, joinMarkup, lines, Markup, Text } from './markup';
import { parseInline } from './parse-html';

const FORMATS: Readonly<Record<string, (words: Markup) => Markup>> = {
  B: (words) => html`<b>${words}</b>`,
  STRONG: (words) => html`<b>${words}</b>`,
  I: (words) => html`<i>${words}</i>`,
  EM: (words) => html`<i>${words}</i>`,
  U: (words) => html`<u>${words}</u>`,
  S: (words) => html`<s>${words}</s>`,
  SMALL: (words) => html`<small>${words}</small>`,
  SUB: (words) => html`<sub>${words}</sub>`,
  SUP: (words) => html`<sup>${words}</sup>`,
};

/**
 * A short text of the server that may hold markup: a label, a status, a message. Its formatted words and line breaks
 * remain. For longer texts, with lists and pictures, there is `appRichHtml`.
 */
export const serverHtml = (text: ServerText): Markup => markupOf(text, (words) => words);

/** The same with its links. Not for the text of a button, which must not contain one. */
export const linkedHtml = (text: ServerText): Markup =>
  markupOf(text, (words, link) => {
    const address = link.getAttribute('href')?.trim() ?? '';
    return /^(https?|mailto|tel):/i.test(address) ? html`<a href="${address}">${words}</a>` : words;
  });

type ServerText = Text | number | null | undefined;

function markupOf(text: ServerText, linked: (words: Markup, link: Element) => Markup): Markup {
  if (text instanceof Markup) return text;
  const whole = String(text ?? '');
  if (!/[<&]/.test(whole)) return lines(whole);
  const content = parseInline(whole);
  // In HTML source a line break is only whitespace; in a typed text it is meant.
  const isTyped = !content.querySelector('br');

  const formatted = (node: Node): Markup => {
    const own = node.nodeName === '#text' ? (node.textContent ?? '') : '';
    if (own) return isTyped ? lines(own) : joinMarkup([own]);
    if (node.nodeName === 'BR') return html`<br />`;
    const words = joinMarkup([...node.childNodes].map(formatted), '');
    if (!String(words)) return words;
    return node.nodeName === 'A' ? linked(words, node as Element) : (FORMATS[node.nodeName]?.(words) ?? words);
  };
  return formatted(content);
}
