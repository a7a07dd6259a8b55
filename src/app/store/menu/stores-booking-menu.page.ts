import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { injectBackToBooking } from '#bookings/data/store-trip';
import { injectHandOver } from '#core/page/hand-over';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { StoresMenuComponent } from './stores-menu.widget';

/** The store for a client who needs a package or membership for the booking in hand. */
@Component({
  selector: 'app-stores-booking-menu',
  imports: [Frame, StoresMenuComponent],
  template: `<app-frame title="Stores" [back]="onBack"><app-stores-menu-component [trip]="trip" /></app-frame>`,
})
export class StoresBookingMenuPage {
  private readonly backToBooking = injectBackToBooking();
  protected readonly trip = injectHandOver('/stores-booking-menu');
  protected readonly onBack = () => this.backToBooking(this.trip.bookingType);

  constructor() {
    // The booking may name items that are newer than the last load.
    inject(StateService).storeState.expire();
  }
}

export const StoresBookingMenuPageModule: Routes = [{ path: '', component: StoresBookingMenuPage }];
