/*
 * Compares the text of finished markup with the expected HTML. The cases cover strings that must
 * come out escaped, the few bare tags a name may use, and markup that must pass through unchanged.
 */
import { html, joinMarkup, lines, Markup, nameHtml } from './markup';

/**
 * Holds all five characters that get escaped, so each replacement is exercised at once.
 */
const name = `<img src=x onerror="alert('x')"> & Sons`;
const safe = '&lt;img src=x onerror=&quot;alert(&#39;x&#39;)&quot;&gt; &amp; Sons';

/**
 * A tag in a name works only with its partner in the same name. In "</b>a<i>" neither has one, so
 * both stay text and our own `<b>` remains closed by us.
 */
const cases: [string, Markup, string][] = [
  ['a name in our markup', html`Remove <b>${name}</b>?`, `Remove <b>${safe}</b>?`],
  ['markup in markup', html`${html`<b>${1}</b>`}, ${null}${undefined}`, '<b>1</b>, '],
  ['lines of a text', lines('<b>\r\nfor all\n'), '&lt;b&gt;<br />for all<br />'],
  ['joined errors', joinMarkup([name, html`<b>so</b>`]), `${safe}<br/><b>so</b>`],
  ['a name with references', nameHtml('Tom &amp; Jo&#39;s R&D'), 'Tom &amp; Jo&#39;s R&amp;D'],
  ['a name with bare tags', nameHtml('<B>Hot <i>yoga</i></b><br>'), '<b>Hot <i>yoga</i></b><br />'],
  ['a name with angle brackets', nameHtml('Kids <ten years> Gym'), 'Kids &lt;ten years&gt; Gym'],
  ['a name with a link', nameHtml(`<a href=x>${name}</a>`), `&lt;a href=x&gt;${safe}&lt;/a&gt;`],
  ['a name with an attribute', nameHtml('<span class=x>a</span>'), '&lt;span class=x&gt;a&lt;/span&gt;'],
  ['a name cannot close our tag', html`<b>${'</b>a<i>'}</b>`, '<b>&lt;/b&gt;a&lt;i&gt;</b>'],
  ['nothing', nameHtml(null), ''],
];

test.each(cases)('%s', (_, markup, text) => expect(String(markup)).toBe(text));
