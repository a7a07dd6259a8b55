import Squire from 'squire-rte';
import { sanitizeRichHtml } from '../../format/rich-html';

/** Squire finds its own formats by these classes, which the sanitiser takes off. */
const FORMAT_CLASSES = { color: 'color', 'background-color': 'highlight', 'font-family': 'font', 'font-size': 'size' };

/** Stored and pasted HTML both come through here. */
function sanitizeToDOMFragment(html: string): DocumentFragment {
  const fragment = document.importNode(sanitizeRichHtml(html), true);
  for (const span of fragment.querySelectorAll<HTMLElement>('span[style]')) {
    const format = Object.entries(FORMAT_CLASSES).find(([property]) => span.style.getPropertyValue(property));
    if (format) span.className = format[1];
  }
  return fragment;
}

export const createEditor = (root: HTMLElement) => new Squire(root, { sanitizeToDOMFragment });
