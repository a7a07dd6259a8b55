import { sanitizeRichHtml } from './rich-html';

test.each([
  ['<p style="color: red; position: fixed; background-image: url(x)">a</p>', '<p style="color: red;">a</p>'],
  ['<img src="x" onerror="alert(1)"><script>alert(1)</script>', '<img src="x">'],
  ['<a href="javascript:alert(1)" class="ion-page">a</a>', '<a>a</a>'],
  ['a<style>p { display: none }</style><form><input type="password"></form>', 'a'],
])('%s', (html, kept) => {
  const box = document.createElement('div');
  box.append(sanitizeRichHtml(html));
  expect(box.innerHTML).toBe(kept);
});
