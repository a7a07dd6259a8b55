const TEXT = 'input:is(:not([type]), [type=text], [type=email], [type=password])';
const SUBMIT = ':is(.foot, [foot], .submit):not([disabled], [color=danger])';

/** As in any form with a single field, Enter presses the button that sends it, unless that destroys something. */
export function submitOnEnter(overlay: HTMLElement): void {
  overlay.addEventListener('keydown', ({ key, target }) => {
    const fields = overlay.querySelectorAll<HTMLElement>('input, textarea, select');
    const [field] = fields;
    if (key !== 'Enter' || fields.length !== 1 || target !== field || !field.matches(TEXT)) return;
    // What is typed as a number counts when its field is left.
    field.blur();
    [...overlay.querySelectorAll<HTMLElement>(SUBMIT)].at(-1)?.click();
  });
}
