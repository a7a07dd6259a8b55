/** A "<", with its tag where one follows. */
const BRACKET = /<(?:\/?([a-z][\w:-]*)((?:[\s/](?:"[^"]*"|'[^']*'|[^<>"'])*)?)>)?/gi;
const COMMENT = /<(?:!--[^]*?-->|!(?:doctype|\[)[^>]*>|\?xml[^>]*>)/iy;
/** Attributes without a value. Any other word after the name means that no tag was meant. */
const FLAGS = /^(?:\s+(?:checked|compact|defer|async|disabled|download|hidden|nowrap|noshade|selected))*[\s/]*$/i;

/** Parses without effect: nothing in a template loads or runs. */
export function parseHtml(html: string): DocumentFragment {
  const template = document.createElement('template');
  template.innerHTML = escapeBrackets(html);
  return template.content;
}

/**
 * Escapes each "<" that opens no tag. People type "HR <max effort", and a parser would drop all that follows as the
 * attributes of an unknown tag.
 */
export function escapeBrackets(html: string): string {
  const { ownerDocument } = document.createElement('template').content;
  const isKnown = (name: string) =>
    /:|^(?:svg|math)$/i.test(name) || !(ownerDocument.createElement(name) instanceof HTMLUnknownElement);
  return html.replace(BRACKET, (found: string, name: string | undefined, attributes: string, at: number) => {
    COMMENT.lastIndex = at;
    const isTag = name ? attributes.includes('=') || (FLAGS.test(attributes) && isKnown(name)) : COMMENT.test(html);
    return isTag ? found : `&lt;${found.slice(1)}`;
  });
}
