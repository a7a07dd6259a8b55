/** A "<", with its tag where one follows. */
const BRACKET = /<(?:\/?([a-z][\w:-]*)((?:[\s/](?:"[^"]*"|'[^']*'|[^<>"'])*)?)>)?/gi;
const COMMENT = /<(?:!--[^]*?-->|!(?:doctype|\[)[^>]*>|\?xml[^>]*>)/iy;
/** Attributes without a value. Any other word after the name means that no tag was meant. */
const FLAGS = /^(?:\s+(?:checked|compact|defer|async|disabled|download|hidden|nowrap|noshade|selected))*[\s/]*$/i;

const UNSEEN = 'script, style, title, template, iframe, noscript, object, select, textarea, audio, video';
const BLOCKS = `address, article, aside, blockquote, center, dd, div, dl, dt, figure, footer, h1, h2, h3, h4, h5, h6, header,
  li, main, ol, p, pre, section, table, tbody, tfoot, thead, tr, ul`;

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

/** The inline content of a text, with a `<br>` where a block begins or ends, so that no words run together. */
export function parseInline(html: string): DocumentFragment {
  // The content of a template is inert: nothing in it loads or runs.
  const template = document.createElement('template');
  template.innerHTML = escapeBrackets(html).replace(/<\/br *>/gi, '<br>');
  const { content } = template;
  for (const element of content.querySelectorAll(UNSEEN)) element.remove();
  for (const cell of content.querySelectorAll('td, th')) cell.append(' ');
  // An `<hr>` marks each edge of a block, until the next loop drops it or puts a `<br>` there.
  for (const block of content.querySelectorAll(BLOCKS)) block.replaceWith(edge(), ...block.childNodes, edge());
  for (const mark of content.querySelectorAll('hr')) {
    const isBetweenWords =
      !/^$|BR|HR/.test(beside(mark, 'previousSibling')) && !/^$|BR|HR/.test(beside(mark, 'nextSibling'));
    mark.replaceWith(...(isBetweenWords ? [document.createElement('br')] : []));
  }
  return content;
}

const edge = () => document.createElement('hr');

function beside(node: Node, side: 'previousSibling' | 'nextSibling'): string {
  let next = node[side];
  while (next?.nodeName === '#text' && !next.textContent?.trim()) next = next[side];
  return next?.nodeName ?? '';
}
