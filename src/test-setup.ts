import { afterAll, beforeEach, vi } from 'vitest';
// Each room's routes.ts adds its paths to the type of `navParams.open`, also when only some rooms are tested.
import type {} from './app/shell/routes';
import './polyfills';

// The first test of a file also compiles its components, which takes seconds on a busy machine.
vi.setConfig({ testTimeout: 30_000, expect: { poll: { timeout: 10_000 } } });

// Test files share one window, in an order that varies: a stored user or a fake database must not reach the next.
beforeEach(() => localStorage.clear());
afterAll(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/**
 * What jsdom lacks, since it lays nothing out. Nothing comes into view by itself: a test scrolls to a watched element
 * with `element.dispatchEvent(new Event('seen'))`.
 */
class SeenObserver {
  constructor(private readonly tell: (entries: readonly { isIntersecting: boolean }[]) => void) {}

  private readonly seen = () => this.tell([{ isIntersecting: true }]);
  observe = (element: Element) => element.addEventListener('seen', this.seen);
  unobserve = (element: Element) => element.removeEventListener('seen', this.seen);
  disconnect = () => undefined;
}

class SizeObserver {
  observe = () => undefined;
  disconnect = () => undefined;
}

/** Every icon is there, and empty: none is fetched. */
const Ionicons = { map: { get: () => 'data:image/svg+xml;utf8,<svg xmlns="http://www.w3.org/2000/svg"></svg>' } };

Object.assign(globalThis, { IntersectionObserver: SeenObserver, ResizeObserver: SizeObserver, Ionicons });
Element.prototype.scrollTo = () => undefined;
