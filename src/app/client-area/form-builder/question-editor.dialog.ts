import { Component, computed, inject, input, linkedSignal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { live } from '#core/state/live';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { DynamicFormBuilderComponent, FieldDescription } from './dynamic-form.widget';
import {
  hasOneAnswer,
  newOption,
  OptionRecord,
  optionsResult,
  QuestionRecord,
  SignatureBlock,
} from './question-records';

type Edited = Omit<QuestionRecord, 'type'> & { readonly type: QuestionRecord['type'] | SignatureBlock['type'] };

function propertiesOf({ type, label, required, helpText, placeholder }: Edited): FieldDescription[] {
  const title = {
    type: 'editor',
    name: 'label',
    label: type === 'paragraph' ? 'Content' : 'Label',
    value: label || '',
  } as const;
  if (['signature', 'header', 'paragraph'].includes(type)) return [title];
  const common = [{ type: 'toggle', name: 'required', label: 'Required', value: !!required } as const, title];
  if (type === 'checkbox') return common;
  return [
    ...common,
    { type: 'text', name: 'helpText', label: 'Help Text', value: helpText || '' },
    { type: 'text', name: 'placeholder', label: 'Placeholder', value: placeholder || '' },
  ];
}

/** Edits a copy of one question, or of the signature block, and closes with the properties to merge into it. */
@Component({
  selector: 'app-form-setup-modal',
  imports: [Card, DynamicFormBuilderComponent, Field, Frame, IonButton, IonIcon, TextDirective],
  template: `
    <app-frame title="Edit question form" action="Save" (confirm)="onSave()">
      <dynamic-form-builder [fields]="properties()" />
      @if (isChoice() || field().type === 'checkbox-group') {
        <app-card heading="Options">
          @for (option of options(); track option) {
            <div class="option">
              <label class="icon-button">
                @if (isChoice()) {
                  <input
                    type="radio"
                    name="default-answer"
                    [attr.aria-label]="'Default: ' + option.label"
                    [checked]="option.value === chosen()"
                    (change)="chosen.set(option.value)"
                  />
                } @else {
                  <input
                    #box
                    type="checkbox"
                    [attr.aria-label]="'Default: ' + option.label"
                    [checked]="option.selected"
                    (change)="option.selected = box.checked"
                  />
                }
              </label>
              <app-field isLabelHidden [label]="'Option ' + ($index + 1)"><input [(text)]="option.label" /></app-field>
              @if (!$first) {
                <button
                  type="button"
                  class="icon-button"
                  [attr.aria-label]="'Remove ' + option.label"
                  (click)="remove(option)"
                >
                  <ion-icon name="trash-outline" class="text-danger" aria-hidden="true" />
                </button>
              }
            </div>
          }
          <div class="padded">
            <div class="buttons"><ion-button fill="outline" (click)="add()">Add option</ion-button></div>
          </div>
        </app-card>
      }
    </app-frame>
  `,
  styles: `
    .option {
      display: grid;
      grid-template-columns: var(--touch) 1fr var(--touch);
      align-items: center;
      padding: var(--space-2) var(--space-1) 0;
    }

    .option app-field {
      padding: 0;
    }
  `,
})
export class FormSetupModalComponent {
  readonly field = input.required<Edited>();
  readonly dialog = inject<DialogRef<Partial<Omit<QuestionRecord, 'type'>>>>(DialogRef);

  private readonly form = viewChild.required(DynamicFormBuilderComponent);
  protected readonly properties = computed(() => propertiesOf(this.field()));
  protected readonly isChoice = computed(() => hasOneAnswer(this.field().type));
  protected readonly options = linkedSignal(() => (this.field().values ?? []).map((option) => live({ ...option })));
  protected readonly chosen = linkedSignal(() => this.field().answers);

  constructor() {
    injectMayLeave(() => {
      const opened = Object.fromEntries(this.properties().map(({ name, value }) => [name, value]));
      const { values = [], answers } = this.field();
      return isEdited(
        this.resultOf(this.form().values, this.options(), this.chosen()),
        this.resultOf(opened, values, answers),
      );
    });
  }

  protected add(): void {
    this.options.update((options) => [...options, live(newOption(options))]);
  }

  protected remove(option: OptionRecord): void {
    this.options.update((options) => options.filter((other) => other !== option));
  }

  protected onSave(): void {
    this.dialog.close(this.resultOf(this.form().values, this.options(), this.chosen()));
  }

  private resultOf(properties: object, ...answers: [readonly OptionRecord[], Edited['answers']]) {
    return { ...properties, ...optionsResult(this.field().type, ...answers) };
  }
}
