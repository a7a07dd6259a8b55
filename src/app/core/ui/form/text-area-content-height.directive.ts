import { afterEveryRender, Directive, ElementRef, inject } from '@angular/core';

/** Keeps the last line, which some browsers measure too short, from being cut. */
const ROOM = 5;

/** Lets a text area grow and shrink with its text: `<textarea appTextAreaContentHeight>`. */
@Directive({ selector: 'textarea[appTextAreaContentHeight]' })
export class TextAreaContentHeightDirective {
  constructor() {
    const area = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;
    afterEveryRender({
      mixedReadWrite: () => {
        area.style.height = 'auto';
        // A hidden element has no height to measure.
        if (area.scrollHeight) area.style.height = `${area.scrollHeight + ROOM}px`;
      },
    });
  }
}
