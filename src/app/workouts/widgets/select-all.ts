/** For a box that gets the focus: what is typed replaces the number in it, rather than landing among its digits. */
export function selectAll(field: HTMLInputElement): void {
  field.select();
  // As the finger lifts, Safari would set the cursor where it was.
  field.addEventListener('mouseup', keepSelection, { once: true });
}

const keepSelection = (event: Event) => event.preventDefault();
