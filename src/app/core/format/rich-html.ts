import DOMPurify from 'dompurify';
import { escapeBrackets } from './parse-html';

/** Text formatting only: nothing that positions an element over the app or loads a resource. */
const STYLE_PROPERTIES = [
  'color',
  'background-color',
  'font-family',
  'font-size',
  'font-style',
  'font-weight',
  'text-align',
  'text-decoration',
  'list-style-type',
  'padding-left',
];

const FORBIDDEN_TAGS = [
  ...['style', 'form', 'button', 'select', 'textarea', 'dialog'],
  ...['audio', 'video', 'source', 'track', 'map', 'area'],
];

/** Sanitises formatted text of a business. Import it only from lazily loaded code: it brings DOMPurify along. */
export function sanitizeRichHtml(html: string, { keepsCheckboxes = false } = {}): DocumentFragment {
  const fragment =
    DOMPurify.sanitize(escapeBrackets(html), {
      RETURN_DOM_FRAGMENT: true,
      USE_PROFILES: { html: true },
      FORBID_TAGS: [...FORBIDDEN_TAGS, ...(keepsCheckboxes ? [] : ['input'])],
      // Classes and ids would pick up the app's own styles. A link to save a file would not leave the app.
      FORBID_ATTR: ['class', 'id', 'name', 'slot', 'popover', 'download', 'background'],
      ALLOW_DATA_ATTR: false,
    }) ?? document.createDocumentFragment();
  for (const input of fragment.querySelectorAll('input')) if (input.type !== 'checkbox') input.remove();
  for (const element of fragment.querySelectorAll<HTMLElement>('[style]')) {
    const kept = STYLE_PROPERTIES.map((name) => [name, element.style.getPropertyValue(name)] as const);
    element.removeAttribute('style');
    for (const [name, value] of kept) if (value) element.style.setProperty(name, value);
  }
  return fragment;
}
