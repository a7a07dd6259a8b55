import { Component, input } from '@angular/core';

/** An empty or error state: an image, a sentence, and an optional button. */
@Component({
  selector: 'app-face',
  template: `
    <!-- Without a network there may be no picture either. -->
    @if (image()) {
      <img #picture [src]="image()" alt="" width="160" height="120" (error)="picture.hidden = true" />
    }
    <p>{{ text() }}</p>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--space-4);
      align-items: center;
      padding: var(--space-6) var(--space-5);
      text-align: center;
    }

    p {
      max-width: 30ch;
      margin: 0;
      color: var(--ink-soft);
    }
  `,
})
export class Face {
  readonly image = input.required<string>();
  readonly text = input.required<string>();
}
