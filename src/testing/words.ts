/** The words on the screen, as they are read. */
export function wordsOf(element: Element): string {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const words: string[] = [];
  while (texts.nextNode()) words.push(texts.currentNode.textContent ?? '');
  return words.join(' ').replace(/\s+/g, ' ').trim();
}

/** The text of the toast that shows. */
export const notice = (): string => document.querySelector('.korvane-toast')?.textContent ?? '';
