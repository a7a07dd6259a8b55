import { nameHtml, Text } from '../feedback/markup';

/** The words that `nameHtml` shows, for places that take no markup: headers, labels, search, sorting. */
export function plainText(name: Text | null | undefined): string {
  const text = String(name ?? '');
  if (!/[<&]/.test(text)) return text;
  // The content of a template is inert: nothing in it loads or runs.
  const template = document.createElement('template');
  template.innerHTML = String(nameHtml(name)).replace(/<br\s*\/?>/gi, ' ');
  return template.content.textContent;
}

/** The words of a status or an amount that the server has wrapped in markup for its own web pages. */
export function withoutTags(markup: string | number | null | undefined): string {
  const template = document.createElement('template');
  template.innerHTML = String(markup ?? '').replace(/<\/?br\s*\/?>/gi, '\n');
  return template.content.textContent.trim();
}
