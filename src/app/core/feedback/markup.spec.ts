import { html, joinMarkup, lines, Markup, serviceHtml } from './markup';

const name = `<img src=x onerror="alert('x')"> & Sons`;
const safe = '&lt;img src=x onerror=&quot;alert(&#39;x&#39;)&quot;&gt; &amp; Sons';

const cases: [string, Markup, string][] = [
  ['a name in our markup', html`Remove <b>${name}</b>?`, `Remove <b>${safe}</b>?`],
  ['markup in markup', html`${html`<b>${1}</b>`}, ${null}${undefined}`, '<b>1</b>, '],
  ['lines of a text', lines('<b>\r\nfor all\n'), '&lt;b&gt;<br />for all<br />'],
  ['joined errors', joinMarkup([name, html`<b>so</b>`]), `${safe}<br/><b>so</b>`],
  ['formatted text of the service', serviceHtml('<b>so</b>'), '<b>so</b>'],
  ['nothing', serviceHtml(null), ''],
];

test.each(cases)('%s', (_, markup, text) => expect(String(markup)).toBe(text));
