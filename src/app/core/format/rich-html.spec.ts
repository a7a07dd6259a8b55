/*
 * Runs formatted HTML through the sanitiser, one row per case, and compares the markup that is
 * left.
 */
import { sanitizeRichHtml } from './rich-html';

test.each([
  ['<p style="color: red; position: fixed; background-image: url(x)">a</p>', '<p style="color: red;">a</p>'],
  ['<img src="x" onerror="alert(1)"><script>alert(1)</script>', '<img src="x">'],
  ['<a href="javascript:alert(1)" class="ion-page">a</a>', '<a>a</a>'],
  ['<a download href="https://a.example">a</a>', '<a href="https://a.example">a</a>'],
  ['<p background="x">a</p><video src="x" poster="x"></video><audio src="x">b</audio>', '<p>a</p>'],
  [
    'Keep HR <max effort. <b>Allergic</b> to <a week> 5 <6',
    'Keep HR &lt;max effort. <b>Allergic</b> to &lt;a week&gt; 5 &lt;6',
  ],
  [
    'Write <dana@a.example> </3 <? <!x <!-- gone --> <o:p></o:p>!',
    'Write &lt;dana@a.example&gt; &lt;/3 &lt;? &lt;!x  !',
  ],
  ['a<style>p { display: none }</style><form><input type="password"></form>', 'a'],
])('%s', (html, kept) => {
  // A DocumentFragment has no innerHTML, so the result moves into a div that can be serialised.
  // Serialising writes a bare opening bracket in text as an entity, which is why the expected
  // texts hold entities.
  const box = document.createElement('div');
  box.append(sanitizeRichHtml(html));
  expect(box.innerHTML).toBe(kept);
});
