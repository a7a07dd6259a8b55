/*
 * Checks each server text in two forms, the markup that `linkedHtml` keeps and the bare words of
 * `withoutTags`, so that both read the same source alike.
 */
import { withoutTags } from './plain-text';
import { linkedHtml } from './server-html';

const cases: [string, string, string][] = [
  ['2<div>3 bonus</div>', '2<br />3 bonus', '2\n3 bonus'],
  ['<p>a <strong class="x">b</strong></p>\n<ul><li>c</li><li>d</li></ul>', 'a <b>b</b><br />c<br />d', 'a b\nc\nd'],
  ['<table><tr><td>a</td><td>b</td></tr></table>', 'a b', 'a b'],
  ['Tom &amp; Jo &pound;5</br>now', 'Tom &amp; Jo £5<br />now', 'Tom & Jo £5\nnow'],
  [
    '<a href="https://a.example?b=1&amp;c" onclick="x()">a</a> <a href="/tabs">b</a>',
    '<a href="https://a.example?b=1&amp;c">a</a> b',
    'a b',
  ],
  ['<script>a</script><img src=x onerror=alert(1)>HR <max 5', 'HR &lt;max 5', 'HR <max 5'],
];

test.each(cases)('%s', (text, shown, words) => {
  expect(String(linkedHtml(text)).replaceAll('\n', '').trim()).toBe(shown);
  // A run of newlines counts as one: a row fixes where the lines break, not how many breaks there
  // are.
  expect(withoutTags(text).replace(/\n+/g, '\n')).toBe(words);
});
