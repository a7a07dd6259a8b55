/** What a text that comes as HTML says. A name is shown as text, so that nobody's name can become markup. */
export function plainText(html = ''): string {
  return new DOMParser().parseFromString(html, 'text/html').body.textContent;
}
