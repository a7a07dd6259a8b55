/*
 * Shows the facts of one class in a series and the buttons that fit its state, leaving booking and
 * cancelling to the parent. A booked class gets the cancel button and hides the projected pay
 * choice; another class shows that choice, and the book button only if `isBookedAlone` holds.
 * `policy` both disables cancelling and supplies the unit in the notice that explains it.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { getCancellationClassInfo } from '#calendar/data/cancel-rules';
import { EventNoteInfoComponent } from '#calendar/widgets/event-note-info.dialog';
import { DialogService } from '#core/feedback/dialog.service';
import { serverHtml } from '#core/format/server-html';
import { ClassBookingItem } from '#core/state/slices/bookings';
import { Fact, Facts } from '#core/ui/display/facts';
import { isBookedAlone } from './series-rules';

/** The details of one class of a series, with its buttons. Its content is the choice of how to pay. */
@Component({
  selector: 'app-series-class',
  imports: [Facts, IonButton],
  template: `
    @let event = item().event;
    @let info = item().bookingInfo;
    <app-facts [facts]="facts()" />
    @if (!info.already_booked) {
      <ng-content />
    }
    <div class="buttons padded">
      @if (event.workout_plan || event.notes) {
        <ion-button fill="outline" (click)="openNotes()">Notes</ion-button>
      }
      @if (info.already_booked) {
        <ion-button fill="outline" color="danger" [disabled]="policy().isDisabledCancel" (click)="cancelBooking.emit()">
          Cancel this booking
        </ion-button>
      } @else if (isBookedAlone(info)) {
        <ion-button [fill]="info.free_booking ? 'outline' : 'solid'" (click)="book.emit()">Book class</ion-button>
      }
    </div>
    @if (info.already_booked && policy().isDisabledCancel) {
      <p class="notify notify-warning">
        Sorry, you can't cancel this class due to the {{ event.class_cancellation_policy }} {{ policy().unit }}
        cancellation policy
      </p>
    }
  `,
  styles: `
    :host {
      display: flow-root;
    }

    .buttons:empty {
      display: none;
    }
  `,
})
export class SeriesClass {
  /**
   * The parent creates the projected pay choice even while `already_booked` keeps it from being
   * shown.
   */
  readonly item = input.required<ClassBookingItem>();
  readonly book = output();
  readonly cancelBooking = output();

  private readonly dialogs = inject(DialogService);
  /**
   * A template reaches only members of its class, so the imported function is passed on here.
   */
  protected readonly isBookedAlone = isBookedAlone;
  protected readonly policy = computed(() => getCancellationClassInfo(this.item().event));
  protected readonly facts = computed((): readonly Fact[] => {
    const { event, trainerName } = this.item();
    // A duration of 2700 gives '45 minutes' and 60 gives '1 minute'; anything below 30 rounds to
    // '0 minutes'.
    const minutes = Math.round(event.duration / 60);
    return [
      { label: 'Trainer', value: serverHtml(trainerName) },
      { label: 'Duration', value: `${minutes} ${minutes === 1 ? 'minute' : 'minutes'}` },
      { label: 'Spaces left', value: event.event_settings.class_left_spaces },
      { label: 'Status', value: !!event.is_booked && 'Booked in', tone: 'success' },
    ];
  });

  /**
   * The event is read at the tap, so the dialog gets the one shown at that moment.
   */
  protected readonly openNotes = () => this.dialogs.open(EventNoteInfoComponent, { event: this.item().event });
}
