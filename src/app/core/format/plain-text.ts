import { nameHtml, Text } from './markup';
import { parseInline } from './parse-html';

/** The words that `nameHtml` shows, for places that take no markup: headers, labels, search, sorting. */
export function plainText(name: Text | null | undefined): string {
  const text = String(name ?? '');
  if (!/[<&]/.test(text)) return text;
  // The content of a template is inert: nothing in it loads or runs.
  const template = document.createElement('template');
  template.innerHTML = String(nameHtml(name)).replace(/<br\s*\/?>/gi, ' ');
  return template.content.textContent;
}

/** The words of a server text with markup (see `serverHtml`), for places that take no markup. */
export function withoutTags(markup: string | number | null | undefined): string {
  const text = String(markup ?? '');
  if (!/[<&]/.test(text)) return text.trim();
  const content = parseInline(text);
  for (const lineBreak of content.querySelectorAll('br')) lineBreak.replaceWith('\n');
  return content.textContent.trim();
}
