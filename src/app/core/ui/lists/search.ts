import {
  afterNextRender,
  booleanAttribute,
  Component,
  effect,
  ElementRef,
  inject,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonToolbar } from '@ionic/angular/ion-toolbar';

/** The search box of a list or a picker. A list that asks the server waits half a second: `[debounce]="500"`. */
@Component({
  selector: 'app-search',
  imports: [IonButtons, IonSearchbar, IonToolbar],
  template: `
    <ion-toolbar>
      <ion-searchbar
        showCancelButton="focus"
        [cancelButtonText]="cancelText()"
        [placeholder]="placeholder()"
        [debounce]="debounce()"
        (ionInput)="onInput($event.detail.value ?? '')"
        (ionCancel)="text.set('')"
        (keydown.tab)="skipCancel()"
      />
      <ion-buttons slot="end"><ng-content /></ion-buttons>
    </ion-toolbar>
  `,
  host: { '[attr.placeholder]': 'null' },
  styles: `
    /* For one that scrolls with its list, as in a tab. */
    :host(.sticky) {
      position: sticky;
      top: 0;
      z-index: 1;
      display: block;
    }

    /* As wide as the cards below, on a tablet too. */
    ion-toolbar {
      --padding-start: calc(var(--gutter) - var(--space-3));
      --padding-end: calc(var(--gutter) - var(--space-3));
      /* No line towards the tabs below it; Ionic's own rule is stronger. */
      --border-width: 0 !important;
    }

    ion-buttons {
      align-self: center;
    }

    /* The words of a button end where the cards do. */
    ion-buttons:not(:empty) {
      margin-inline-end: 7px;
    }

    /* Ionic sets it close to the title above, and narrower than the cards below. */
    ion-searchbar {
      margin: 7px 0 -7px;
      padding-inline: var(--space-3);
    }
  `,
})
export class Search {
  readonly text = model.required<string>();
  readonly debounce = input(0);
  readonly cancelText = input('Cancel');
  readonly placeholder = input('Search');
  /** For a dialog that one opens to search. */
  readonly takesFocus = input(false, { transform: booleanAttribute });
  private readonly bar = viewChild.required(IonSearchbar);
  private readonly typed = signal('');
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => {
      const text = this.text();
      // Writing back what was typed would undo the letters that have followed since.
      if (text !== this.typed()) this.bar().value = text;
      this.typed.set(text);
    });

    afterNextRender(() => {
      // Until then the dialog is hidden, and nothing in it can have the focus.
      if (this.takesFocus())
        this.element
          .closest('ion-modal')
          ?.addEventListener('ionModalDidPresent', () => void this.bar().setFocus(), { once: true });
    });
  }

  /** Ionic hides the button once it has the focus, and the browser then starts again at the box. */
  protected skipCancel(): void {
    const cancel = this.element.querySelector<HTMLElement>('.searchbar-cancel-button');
    if (cancel) cancel.tabIndex = -1;
  }

  protected onInput(typed: string): void {
    this.typed.set(typed);
    this.text.set(typed);
  }
}
