import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { NamePipe } from '#core/ui/display/name.pipe';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Popup } from '#core/ui/layout/popup';
import { AssignList } from '../../data/plan-requests';

const MESSAGES = {
  clients:
    'As this workout plan has previously been assigned to the clients listed below, would you like these new saved changes to apply & overwrite to those already assigned client workout plans, or to only apply for new assignments?',
  bookings:
    'As this workout plan has been assigned to the bookings listed below, would you like these new saved changes to apply & overwrite to those already assigned bookings workout plans, or to only apply for new assignments?',
  both: 'As this workout plan has been assigned to the clients & bookings listed below, would you like these new saved changes to apply & overwrite to those already assigned clients & bookings workout plans, or to only apply for new assignments?',
};

/** Asks whether a changed plan overwrites the copies that clients and bookings hold. */
@Component({
  selector: 'app-save-confirm-new-assignments',
  imports: [IonButton, NamePipe, Popup, RichHtml],
  template: `
    <app-popup title="Save workout plan">
      <p>{{ MESSAGES[holders()] }}</p>
      @if (holders() === 'both') {
        <b>Clients</b>
      }
      @for (client of assignsList().clients_assigned; track client.client_id) {
        <div class="holder">
          <span class="avatar" aria-hidden="true" [appRichHtml]="client.client_avatar"></span>
          <span [innerHTML]="client.client_name | name"></span>
        </div>
      }
      @if (holders() === 'both') {
        <b>Bookings</b>
      }
      @for (event of assignsList().events_assigned; track event.event_id) {
        <div class="holder"><span [innerHTML]="event.event_name | name"></span></div>
      }
      <ion-button foot class="wide" fill="outline" (click)="dialog.close({ isSynced: false })"
        >Save for new assignments only</ion-button
      >
      <ion-button foot class="wide" (click)="dialog.close({ isSynced: true })"
        >Save for existing & new assignments</ion-button
      >
    </app-popup>
  `,
  styles: `
    .holder {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      min-height: var(--touch);
    }

    .avatar {
      display: grid;
      flex: none;
      place-content: center;
      width: 36px;
      height: 36px;
      overflow: hidden;
      font-size: var(--text-s);
      background: var(--line);
      border-radius: 50%;
    }
  `,
})
export class SaveConfirmNewAssignmentsComponent {
  readonly assignsList = input.required<AssignList>();
  readonly dialog = inject<DialogRef<{ readonly isSynced: boolean }>>(DialogRef);

  protected readonly MESSAGES = MESSAGES;
  protected readonly holders = computed(() => {
    const { clients_assigned, events_assigned } = this.assignsList();
    if (!events_assigned.length) return 'clients';
    return clients_assigned.length ? 'both' : 'bookings';
  });
}
