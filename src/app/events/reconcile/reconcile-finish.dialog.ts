import { Component, computed, inject, input } from '@angular/core';
import { FinishData } from '#calendar/data/event.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Frame } from '#core/ui/layout/frame';
import { ServerPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';

/** Says what finishing records for the clients who are left. */
@Component({
  selector: 'app-event-reconcile-finish-component',
  imports: [Card, Frame, ServerPipe],
  template: `
    @let kind = finishData().class_type;
    <app-frame
      [title]="'Finish reconciling the ' + kind"
      action="Finish reconciling all clients"
      [whyOff]="whyOff()"
      (confirm)="dialog.close(true)"
    >
      <p class="notify notify-danger">
        You haven't finished reconciling {{ finishData().not_finished }} of the clients in this {{ kind }}.<br />
        If you continue they will be marked as 'Attended' and no manual payment will be recorded.
      </p>
      <app-card isPadded heading="The following will apply if you continue:">
        @for (line of finishData().clients_titles; track $index) {
          <p [innerHTML]="line | server"></p>
        }
      </app-card>
    </app-frame>
  `,
})
export class EventReconcileFinishComponent {
  readonly finishData = input.required<NonNullable<FinishData['finish_data']>>();
  /** Somebody would be left in debt, which the business does not allow its staff. */
  readonly isBlocked = input(false);
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  protected readonly whyOff = computed(() =>
    this.isBlocked()
      ? `The ${this.finishData().class_type} included client doesn't have enough credit, record a payment or assign packages/memberships with credits.`
      : '',
  );
}
