import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Question } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Step } from '#core/feedback/run';
import { plainText } from '#core/format/plain-text';
import { EventCategory } from '#core/models/calendar/event-category';
import { injectDraft } from '#core/feedback/draft';
import { ApiReply } from '#core/models/api-reply';
import { ListState } from '#core/state/list-state';
import { ColorPickerComponent } from '#core/ui/form/color-picker';
import { Field } from '#core/ui/form/field';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { CategorySample } from './category-sample.widget';
import { ListEntry } from './list-kinds';

const COLORS = [
  { field: 'color', label: 'Background color', fallback: EventCategory.DEFAULT_COLOR },
  { field: 'color_text', label: 'Text color', fallback: EventCategory.DEFAULT_COLOR_TEXT },
] as const;

/** What each save of an entry does. */
export type SaveEntry = Omit<Step<unknown>, 'send'> & {
  readonly send: (entry: Omit<ListEntry, 'id'>) => Promise<ApiReply | undefined>;
};

const formOf = (entry: ListEntry): ListEntry => ({
  color: '',
  color_text: '',
  ...entry,
  name: plainText(entry.name),
});

/** Edits an event category. It stays open until the server has taken the change. */
@Component({
  selector: 'app-category-modal',
  imports: [Card, CategorySample, ColorPickerComponent, Field, Frame, IonButton, IonIcon, TapRow, TextDirective],
  template: `
    @let category = draft.record();
    <app-frame
      [title]="category.is_class ? 'Class Categories' : 'Session Categories'"
      action="Save"
      hasCross
      (confirm)="onSave()"
    >
      <ion-button end color="danger" aria-label="Delete" (click)="onDelete()">
        <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
      </ion-button>
      <app-card>
        <app-field label="Name">
          <input [(text)]="category.name" />
          <app-category-sample end [category]="category" />
        </app-field>
        @for (row of COLORS; track row.field) {
          <app-tap-row [label]="row.label" (open)="displayColorPicker.set(row.field)">
            <i [style.background-color]="category[row.field] || row.fallback"></i>
          </app-tap-row>
          @if (displayColorPicker() === row.field) {
            <div class="picker">
              <app-color-picker
                [label]="row.label"
                (colorChange)="category[row.field] = $event"
                (close)="displayColorPicker.set('')"
              />
              <ion-button fill="clear" (click)="displayColorPicker.set('')">Close</ion-button>
            </div>
          }
        }
      </app-card>
    </app-frame>
  `,
  styles: `
    app-category-sample {
      margin: 0 0 2px var(--space-2);
    }

    i {
      width: 28px;
      height: 28px;
      border: 1px solid var(--line-strong);
      border-radius: var(--round-s);
    }

    .picker {
      display: grid;
      justify-items: center;
    }
  `,
})
export class CategoryModalComponent {
  readonly initialValue = input.required<ListEntry>();
  /** The list that it stands in. */
  readonly entries = input.required<ListState<ListEntry>>();
  readonly saving = input.required<SaveEntry>();
  /** Resolves with something true when it is done. */
  readonly remove = input.required<(category: ListEntry, question: Question) => Promise<unknown>>();
  readonly dialog = inject<DialogRef>(DialogRef);

  protected readonly COLORS = COLORS;
  protected readonly draft = injectDraft({
    first: () => formOf(this.initialValue()),
    load: async () => formOf(await this.entries().renew(this.initialValue())),
  });
  protected readonly displayColorPicker = signal('');

  protected async onSave(): Promise<void> {
    await this.draft.save({ ...this.saving(), next: () => this.dialog.close() });
  }

  protected async onDelete(): Promise<void> {
    const question = { message: 'Are you sure you want to remove this category?', no: 'Back', yes: 'Remove' };
    if (await this.remove()(this.initialValue(), question)) this.dialog.close();
  }
}
