/*
 * Drives the toast service through the real document, reading back the toast's elements, text and
 * classes while a fake clock steps through its lifetime and fade. Taps are played as events on the
 * toast or the document, since the service listens there and not on a control of its own.
 */
import { TestBed } from '@angular/core/testing';
import { Unanswered } from '../models/api-reply';
import { Markup } from '../format/markup';
import { ToastService } from './toast.service';

let toast: ToastService;
const shown = () => document.querySelectorAll('.korvane-toast');
const text = () => shown()[0]?.textContent;

beforeEach(() => {
  vi.useFakeTimers();
  // A toast lives in the body, not in the service. One left by an earlier test and not yet tapped
  // would make `failure` stay silent.
  document.body.replaceChildren();
  toast = TestBed.inject(ToastService);
});
afterEach(() => vi.useRealTimers());

test('a notice is replaced at once by the next, which stays its full time', () => {
  toast.danger('First');
  vi.advanceTimersByTime(1000);
  toast.danger('Second');
  expect([shown().length, text()]).toEqual([1, 'Second']);
  // The first toast's timer runs out at 3000 ms, within this step, but its name is no longer on
  // the page, so nothing fades. The second, shown at 1000, fades at 4000.
  vi.advanceTimersByTime(2999);
  expect(shown()[0]?.classList.contains('fadeOut')).toBe(false);
  vi.advanceTimersByTime(1);
  expect(shown()[0]?.classList.contains('fadeOut')).toBe(true);
  vi.advanceTimersByTime(500);
  expect(shown()).toHaveLength(0);
});

// `click()` carries the coordinates 0, 0. Without layout the toast's rectangle is all zeros too,
// and its edges count as inside.
test.each([
  ['it', () => (shown()[0] as HTMLElement).click()],
  ['the page behind a dialog', () => document.dispatchEvent(new Event('ionBackdropTap'))],
])('a tap on %s hides a notice', (_, tap) => {
  toast.info('Saved');
  tap();
  vi.advanceTimersByTime(500);
  expect(shown()).toHaveLength(0);
});

// A tap at 9, 9 misses that empty rectangle: it only marks the toast as seen, which `retry`
// requires. The steps of 500 ms stay below the lifetime of 3000, so no toast leaves by itself.
test('an error goes with the step that follows the next tap, a success stays', () => {
  toast.danger('Invalid code');
  toast.retry();
  vi.advanceTimersByTime(500);
  expect(text()).toBe('Invalid code');
  document.dispatchEvent(new MouseEvent('click', { clientX: 9, clientY: 9 }));
  toast.retry();
  vi.advanceTimersByTime(500);
  expect(shown()).toHaveLength(0);
  toast.info('Saved');
  document.dispatchEvent(new MouseEvent('click', { clientX: 9, clientY: 9 }));
  toast.retry();
  vi.advanceTimersByTime(500);
  expect(text()).toBe('Saved');
});

test('what a page reads after a step replaces its news only once the user has tapped', () => {
  toast.info('Class booked');
  toast.failure(new Unanswered(0));
  expect(text()).toBe('Class booked');
  document.dispatchEvent(new MouseEvent('click', { clientX: 9, clientY: 9 }));
  toast.failure(new Unanswered(0));
  expect(text()).toContain('No connection');
});

test('a loading notice stays until it is hidden by its name, which means no other one', () => {
  const name = toast.loading('Downloading...');
  vi.advanceTimersByTime(10_000);
  expect(text()).toBe('Downloading...');
  toast.info('Saved');
  // The old name is no longer on the page, so this must leave "Saved" alone.
  toast.hide(name);
  expect(shown()[0]?.classList.contains('fadeOut')).toBe(false);
  const next = toast.loading('Downloading...');
  toast.hide(next);
  vi.advanceTimersByTime(500);
  expect(shown()).toHaveLength(0);
});

test.each([
  ['a plain text', 'The <b>class</b>\nis full', 'The &lt;b&gt;class&lt;/b&gt;<br>is full'],
  ['formatted text', Markup.of('<b class="x" onclick="a()">So</b><script>b()</script>'), '<b class="x">So</b>'],
])('%s shows as it should', (_, given, markup) => {
  toast.danger(given);
  // The last child is the message; the category mark stands before it.
  expect(document.querySelector('.toast-danger > :last-child')?.innerHTML).toBe(markup);
});
