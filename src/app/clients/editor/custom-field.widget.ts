/*
 * Shows one custom field for reading or editing and reports edits to its parent without changing
 * the field itself. A typed value or a changed tick is emitted at once as a partial field, which
 * `changeField` in `ClientsInfoComponent` can merge. A new label takes a longer way: it is held in
 * a local draft and emitted only when the user keeps it. Removal is emitted after a confirmed
 * warning.
 */
import { Component, inject, input, output, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AlertService } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { isTrue } from '#core/format/checks';
import { CustomField } from '#core/models/clients/client';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { ReadRow } from '#core/ui/form/read-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Tick } from '#core/ui/form/tick';

/** One field that the business has added to all its clients, with this client's value. */
@Component({
  selector: 'app-custom-field',
  imports: [Field, IonIcon, PlainPipe, ReadRow, TextDirective, Tick],
  template: `
    @let label = field().label ?? '' | plain;
    @if (isInfoOnly()) {
      <app-read-row [label]="label" [value]="field().value" />
    } @else {
      @if (isEditing()) {
        <app-field label="Field label">
          <input [text]="labelEditing()" (textChange)="labelEditing.set($event)" />
          <button end type="button" class="icon-button" aria-label="Keep label" (click)="keepLabel()">
            <ion-icon name="checkmark-outline" aria-hidden="true" />
          </button>
        </app-field>
      }
      <app-field [label]="field().label ?? ''" [isLabelHidden]="isEditing()">
        <input [text]="field().value" (textChange)="changed.emit({ value: $event })" />
        <div end class="inline">
          @if (!isEditing()) {
            <button type="button" class="icon-button" [attr.aria-label]="'Rename ' + label" (click)="editLabel()">
              <ion-icon name="create-outline" aria-hidden="true" />
            </button>
          }
          <button type="button" class="icon-button" [attr.aria-label]="'Remove ' + label" (click)="remove()">
            <ion-icon name="trash-outline" color="danger" aria-hidden="true" />
          </button>
        </div>
      </app-field>
    }
    <app-tick
      label="Show on client profile"
      [checked]="isTrue(field().show_on_client_side)"
      [disabled]="isInfoOnly()"
      (checkedChange)="changed.emit({ show_on_client_side: $event })"
    />
  `,
})
export class CustomFieldRow {
  readonly field = input.required<CustomField>();
  /**
   * Hides the inputs and the buttons for renaming and removing, but leaves the profile tick
   * visible and disabled.
   */
  readonly isInfoOnly = input(false);
  /**
   * Carries only the properties that changed, so the receiver has to merge them into the field and
   * not replace it.
   */
  readonly changed = output<Partial<CustomField>>();
  readonly removed = output();

  private readonly alert = inject(AlertService);
  /**
   * Angular templates reach only members of their class, so the imported function needs a field
   * here.
   */
  protected readonly isTrue = isTrue;
  protected readonly isEditing = signal(false);
  /**
   * The label being typed. It stays local, so `field().label` keeps its old text until `keepLabel`
   * runs.
   */
  protected readonly labelEditing = signal('');

  protected editLabel(): void {
    // The draft is filled afresh each time, so text left from an earlier rename does not come
    // back. A field without a label starts with an empty box.
    this.labelEditing.set(this.field().label ?? '');
    this.isEditing.set(true);
  }

  protected keepLabel(): void {
    // An emptied label is emitted too, as an empty string. Nothing is emitted for the label before
    // this point.
    this.changed.emit({ label: this.labelEditing() });
    this.isEditing.set(false);
  }

  protected async remove(): Promise<void> {
    const message = html`<b>Warning:</b> this custom field will be removed for ALL clients. Any data previously recorded
      using this custom field will be erased, forever.<br />Are you sure you want to remove this field?`;
    // Without a confirmation nothing is emitted. Taking the field out of the list is left to
    // whoever listens to `removed`.
    if (await this.alert.confirm({ message, isDanger: true })) this.removed.emit();
  }
}
