/**
 * Runs when an element shows and has its size, before it is painted. Asked for earlier, where it stands would be worked
 * out twice.
 */
export function onceLaidOut(element: Element, run: () => void): void {
  const watch = new ResizeObserver(() => {
    if (!element.clientHeight) return;
    watch.disconnect();
    run();
  });
  watch.observe(element);
}
