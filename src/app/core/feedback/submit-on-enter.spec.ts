/*
 * Builds a small dialog for each row, presses Enter in its first field and compares the text of
 * the button that received a click.
 */
import { submitOnEnter } from './submit-on-enter';

test.each([
  ['a name', '<input>', 'Save'],
  ['a name and a note', '<input><textarea></textarea>', undefined],
  ['a note', '<textarea></textarea>', undefined],
  ['a search in a list', '<input type="search">', undefined],
])('Enter in a dialog that asks for %s presses: %s %s', (_, fields, pressed) => {
  const box = document.createElement('div');
  // The disabled Send comes last, so the Save row proves that disabled buttons are passed over.
  box.innerHTML = `${fields}<button foot>Back</button><button foot>Save</button><button foot disabled>Send</button>`;
  let tapped: string | undefined;
  box.addEventListener('click', ({ target }) => (tapped = (target as HTMLElement).textContent));
  submitOnEnter(box);
  box.firstElementChild!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(tapped).toBe(pressed);
});
