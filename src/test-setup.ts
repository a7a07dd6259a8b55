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

Object.assign(globalThis, { IntersectionObserver: SeenObserver, ResizeObserver: SizeObserver });
Element.prototype.scrollTo = () => undefined;
