import DOMPurify from 'dompurify';
import Squire from 'squire-rte';

export const createEditor = (root: HTMLElement) =>
  new Squire(root, {
    // Stored and pasted HTML both come through here.
    sanitizeToDOMFragment: (html) => document.importNode(DOMPurify.sanitize(html, { RETURN_DOM_FRAGMENT: true }), true),
  });
