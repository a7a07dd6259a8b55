/*
 * Builds its title, question, button and switch label from two inputs, the change and the kind of
 * plan. The confirm button closes with the state of the switch, while Back goes through the dialog
 * reference and gives no such answer.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { Client } from '#core/models/clients/client';
import { NamePipe } from '#core/ui/display/name.pipe';
import { Switch } from '#core/ui/form/switch';
import { Popup } from '#core/ui/layout/popup';
import { TrainingKind } from '../data/training-recurrence';

/** Confirms a change to one assignment, and asks whether it goes for the later ones of its series too. A locked popup. */
@Component({
  selector: 'app-future-too',
  imports: [IonButton, NamePipe, Popup, Switch],
  template: `
    <app-popup [title]="words().title">
      <p [innerHTML]="message() | name"></p>
      @if (isSeries()) {
        <app-switch [label]="toggleLabel()" [(checked)]="isRecurring" />
      }
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot [color]="words().color" (click)="dialog.close({ isRecurring: isRecurring() })">{{
        words().button
      }}</ion-button>
    </app-popup>
  `,
})
export class FutureTooDialog {
  /**
   * The value itself is put into the question and the switch label, so it has to read as a verb
   * there.
   */
  readonly change = input.required<'remove' | 'update'>();
  readonly kind = input.required<TrainingKind>();
  readonly client = input.required<Pick<Client, 'first' | 'last'>>();
  readonly isSeries = input(false);
  readonly dialog = inject<DialogRef<{ readonly isRecurring: boolean }>>(DialogRef);

  /**
   * Off until the user turns it on. Without a series the switch is not rendered, so confirming
   * then answers `{ isRecurring: false }`.
   */
  protected readonly isRecurring = signal(false);
  protected readonly words = computed(() =>
    this.change() === 'remove'
      ? { title: 'Removal confirmation', button: 'Remove', color: 'danger' }
      : { title: 'Update confirmation', button: 'Update', color: 'primary' },
  );
  /**
   * For "remove" and "workout" it starts "Are you sure you want to remove this workout from",
   * followed by the client's names; any other kind reads "nutrition plan". It is built with the
   * `html` tag because the template binds it as `innerHTML`.
   */
  protected readonly message = computed(() => {
    const what = this.kind() === 'workout' ? 'workout' : 'nutrition plan';
    return html`Are you sure you want to ${this.change()} this ${what} from ${this.client().first}
    ${this.client().last}?`;
  });
  /**
   * Uses the kind as it is: "update" and "workout" give "Also update the related future recurring
   * workout plan assignments".
   */
  protected readonly toggleLabel = computed(
    () => `Also ${this.change()} the related future recurring ${this.kind()} plan assignments`,
  );
}
