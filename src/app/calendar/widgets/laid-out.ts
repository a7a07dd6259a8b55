/**
 * Runs when an element shows and has its size, and whenever that changes, before it is painted. Asked for earlier, where
 * it stands would be worked out twice. Gives what ends it.
 */
export function onLaidOut(element: Element, run: () => void): () => void {
  const watch = new ResizeObserver(() => element.clientHeight && run());
  watch.observe(element);
  return () => watch.disconnect();
}
