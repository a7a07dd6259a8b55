import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { DialogRef } from '#core/feedback/dialog.service';
import { Event } from '#core/models/calendar/event';
import { BusinessService } from '#core/rules/business.service';
import { Popup } from '#core/ui/layout/popup';

/** Asks before an event is removed, with the rest of its series if wanted. */
@Component({
  selector: 'app-event-delete-component',
  imports: [IonButton, IonToggle, Popup],
  template: `
    <app-popup [title]="'Remove ' + kind()">
      <p>Are you sure you want to remove this {{ kind() }}?</p>
      @if (isRecurring()) {
        <ion-toggle justify="space-between" (ionChange)="isDeleteRecurring.set($event.detail.checked)">
          Also remove future recurring {{ kind() }}?
        </ion-toggle>
      }
      <ion-button foot fill="clear" color="medium" (click)="dialog.back()">Back</ion-button>
      <ion-button foot color="danger" (click)="onRemove()">Remove</ion-button>
    </app-popup>
  `,
  styles: `
    p {
      margin: var(--space-2) 0;
    }
  `,
})
export class EventDeleteComponent {
  readonly event = input.required<Event>();
  readonly dialog = inject<DialogRef<{ readonly isDeleteRecurring: boolean }>>(DialogRef);

  private readonly business = inject(BusinessService);
  protected readonly isDeleteRecurring = signal(false);
  protected readonly kind = computed(() => (this.event().is_class ? 'class' : 'session'));
  /** What is reconciled is not removed along with others. */
  protected readonly isRecurring = computed(
    () => !!this.event().id && !!this.event().repeat_type && !this.business.isEventReconciled(this.event()),
  );

  protected onRemove(): void {
    this.dialog.close({ isDeleteRecurring: this.isDeleteRecurring() });
  }
}
