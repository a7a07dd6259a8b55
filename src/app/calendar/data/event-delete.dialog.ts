/*
 * Asks for confirmation and answers with a single flag, whether the later events of the series are
 * to go as well. Remove closes the dialog with that flag, while Back goes through `dialog.back`;
 * nothing is deleted here.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { Event } from '#core/models/calendar/event';
import { BusinessService } from '#core/rules/business.service';
import { Popup } from '#core/ui/layout/popup';
import { Switch } from '#core/ui/form/switch';

/** Asks before an event is removed, with the rest of its series if wanted. */
@Component({
  selector: 'app-event-delete-component',
  imports: [IonButton, Popup, Switch],
  template: `
    <app-popup [title]="'Remove ' + kind()">
      <p>Are you sure you want to remove this {{ kind() }}?</p>
      @if (isRecurring()) {
        <app-switch [(checked)]="isDeleteRecurring">Also remove future recurring {{ kind() }}?</app-switch>
      }
      <ion-button foot fill="outline" (click)="dialog.back()">Back</ion-button>
      <ion-button foot color="danger" (click)="onRemove()">Remove</ion-button>
    </app-popup>
  `,
})
export class EventDeleteComponent {
  readonly event = input.required<Event>();
  readonly dialog = inject<DialogRef<{ readonly isDeleteRecurring: boolean }>>(DialogRef);

  private readonly business = inject(BusinessService);
  /**
   * False until the switch is turned on, so by default only the one event is meant. Where
   * `isRecurring` hides the switch, nothing else here sets it.
   */
  protected readonly isDeleteRecurring = signal(false);
  protected readonly kind = computed(() => (this.event().is_class ? 'class' : 'session'));
  /** A reconciled event can't be removed together with the rest of its series. */
  protected readonly isRecurring = computed(
    () => !!this.event().id && !!this.event().repeat_type && !this.business.isEventReconciled(this.event()),
  );

  /**
   * Answers even when the event has no series; the flag is then false, and the opener needs no
   * separate case for it.
   */
  protected onRemove(): void {
    this.dialog.close({ isDeleteRecurring: this.isDeleteRecurring() });
  }
}
