import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { EventService } from '#calendar/data/event.service';
import { injectRenewShown } from '#calendar/widgets/row-display';
import { ClockService } from '#core/data/clock.service';
import { DescriptionComponent } from '#calendar/widgets/description.widget';
import { EventInfoBoxComponent, InfoBoxEvent } from '#calendar/widgets/event-info-box.widget';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { injectHandOver } from '#core/page/hand-over';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { itemState } from '#core/state/item-state';
import { StateService } from '#core/state/state.service';
import { mayHaveChanged } from '#core/state/topics';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { UserService } from '#session/data/user.service';
import { cancelOffer, isOver } from './cancel-offer';
import { EventSessionBookedCancelComponent } from './session-booked-cancel.dialog';

/** Shows a client's booking, with a button to cancel it. */
@Component({
  selector: 'app-event-info',
  imports: [DescriptionComponent, EventInfoBoxComponent, Frame, IonButton, Loaded],
  template: `
    @let event = booking.setting;
    <app-frame
      [title]="event.is_class ? 'Class info' : 'Session info'"
      [slice]="booking"
      [back]="goBack"
      [hasFoot]="!!offer()"
    >
      <app-loaded isReadOnly [slice]="booking" [load]="load">
        <ng-template>
          <app-event-info-box-component [event]="event" />
          @if (event.bookedInfo; as credits) {
            <p class="notify">Booked using {{ credits.toLowerCase() }} credits</p>
          }
          <app-description [event]="event" />
        </ng-template>
      </app-loaded>
      @if (offer(); as offer) {
        <ion-button second fill="outline" color="danger" [disabled]="!!offer.whyNot" (click)="cancel()">
          {{ offer.button }}
        </ion-button>
      }
      <p foot>{{ offer()?.whyNot }}</p>
    </app-frame>
  `,
  styles: `
    [foot] {
      margin: 0 var(--space-4) var(--space-2);
      color: var(--ink-soft);
      font-size: var(--text-s);
      text-align: center;
    }

    [foot]:empty {
      display: none;
    }
  `,
})
export class EventInfoPage extends RouteEnterPage {
  private readonly clock = inject(ClockService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialogs = inject(DialogService);
  private readonly eventService = inject(EventService);
  private readonly loader = inject(LoaderService);
  private readonly navigation = inject(NavController);
  private readonly renewShown = injectRenewShown();
  private readonly state = inject(StateService);
  private readonly userService = inject(UserService);

  protected readonly booking = itemState<InfoBoxEvent>({
    setting: injectHandOver('/event-info').event,
    isInit: true,
    follows: ['bookings'],
  });
  /** The settings have loaded again: what the business allows may have changed since the app was opened. */
  private readonly isUpToDate = signal(false);
  protected readonly offer = computed(() =>
    this.isUpToDate()
      ? cancelOffer(this.booking.setting, this.state.globalState.clientSettings, this.clock.now())
      : undefined,
  );

  /** Only what is still to come stands in the list of bookings. */
  protected readonly load = async (): Promise<InfoBoxEvent> => {
    const opened = this.booking.setting;
    const { booking } = this.state.dashboardState;
    const isListed = opened.is_booked && booking.isInit && !isOver(opened, this.clock.now());
    return isListed ? this.renewShown(booking, opened) : opened;
  };

  ngOnEnter(): void {
    void this.refresh();
  }

  protected readonly goBack = () =>
    this.navigation.navigateBack(this.state.previousRoute ?? '/tabs/bookings/my-booking');

  protected async cancel(): Promise<void> {
    const cancellation = this.booking.setting.is_class ? this.cancelClass() : this.cancelSession();
    if ((await mayHaveChanged(cancellation)) && !this.destroyRef.destroyed) void this.goBack();
  }

  private async refresh(): Promise<void> {
    try {
      await Promise.all([this.userService.getUserLogined(), this.userService.refreshClientSettings()]);
    } finally {
      this.isUpToDate.set(true);
    }
  }

  private async cancelClass(): Promise<boolean> {
    await this.loader.hold(() => this.userService.refreshClientSettings());
    return !this.offer()?.whyNot && this.eventService.onCancelClass(this.booking.setting);
  }

  private async cancelSession(): Promise<boolean> {
    const { allow_clients_cancel_without_approval: isDirect } = this.state.globalState.clientSettings;
    const options = { shape: 'popup', isLocked: true } as const;
    const answer = await this.dialogs.open(EventSessionBookedCancelComponent, { isDirect }, options);
    if (!answer) return false;
    const { id } = this.booking.setting;
    return this.eventService.change({
      once: !isDirect && ['cancellation request', id],
      send: () =>
        isDirect
          ? this.eventService.cancelBookedSession(id, answer.comment)
          : this.eventService.requestCancelBookedEvent(id, answer.comment),
      expect: 'present',
      done: isDirect ? 'Session has been cancelled' : 'Your session request has been sent',
      refused: 'Unable to cancel this booking',
      changes: ['bookings', 'money'],
    });
  }
}

export const EventInfoPageModule: Routes = [{ path: '', component: EventInfoPage }];
