/**
 * Runs when an element has got its size, and whenever that changes, before the browser paints. Measuring earlier would
 * force an extra layout. Returns a function that stops it.
 */
export function onLaidOut(element: Element, run: () => void): () => void {
  const watch = new ResizeObserver(() => element.clientHeight && run());
  watch.observe(element);
  return () => watch.disconnect();
}
