import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { formatDate } from '#core/format/dates';
import { toDay } from '#core/format/day';
import { Choice } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';

export interface SessionFilter {
  readonly fromDate?: string;
  readonly toDate?: string;
  readonly sortBy?: string;
}

const ORDER_OPTIONS = [
  { id: 'oldest_to_newest', name: 'Oldest to newest' },
  { id: 'newest_to_oldest', name: 'Newest to oldest' },
];

@Component({
  selector: 'app-filter-session-modal',
  imports: [Card, Choice, DateControlComponent, Field, Frame, IonButton, IonIcon],
  template: `
    <app-frame title="Classes/Sessions filter" action="Save" (confirm)="onSave()">
      <ion-button end aria-label="Apply filter" (click)="onSave()">
        <ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true" />
      </ion-button>
      <app-card>
        <div class="side-by-side">
          <app-field label="From date"
            ><app-date-control [model]="from()" (modelChange)="from.set($event)"
          /></app-field>
          <app-field label="To date"><app-date-control [model]="to()" (modelChange)="to.set($event)" /></app-field>
        </div>
        <app-field label="Sort by"><app-choice [options]="ORDER_OPTIONS" [(chosen)]="sortBy" /></app-field>
      </app-card>
      <ion-button second fill="outline" (click)="dialog.close({})"> Clear Filter </ion-button>
    </app-frame>
  `,
})
export class FilterSessionModalComponent {
  readonly selected = input<SessionFilter>({});

  readonly dialog = inject<DialogRef<SessionFilter>>(DialogRef);

  protected readonly ORDER_OPTIONS = ORDER_OPTIONS;
  protected readonly from = linkedSignal(() => toDay(this.selected().fromDate) || formatDate());
  protected readonly to = linkedSignal(() => toDay(this.selected().toDate) || formatDate());
  protected readonly sortBy = signal('newest_to_oldest');

  /** With an emptied date only the order applies. */
  protected onSave(): void {
    const [from, to] = [this.from(), this.to()];
    this.dialog.close({
      sortBy: this.sortBy(),
      ...(from && to && { fromDate: `${from} 00:00:01`, toDate: `${to} 23:59:59` }),
    });
  }
}
