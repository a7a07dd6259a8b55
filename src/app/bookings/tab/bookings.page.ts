import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { TrainerService } from '#core/data/trainer.service';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { Frame } from '#core/ui/layout/frame';
import { RoutedTab, RoutedTabs } from '#core/ui/layout/routed-tabs';
import { UserService } from '#session/data/user.service';
import { HeaderComponent } from '#session/widgets/header.widget';
import { BookingService } from '../data/booking.service';
import { injectClassFilter } from '../data/client-preferences';
import { CalendarFilterModalComponent } from './calendar-filter.dialog';

/** The client's Bookings tab, with the screens that the business offers. */
@Component({
  selector: 'app-bookings',
  imports: [Frame, HeaderComponent, IonButton, IonIcon, RoutedTabs],
  template: `
    <app-frame [title]="title()" [hasBack]="false" [isScrolled]="false">
      @if (isOnClasses()) {
        <ion-button end (click)="openCalendarFilter()">
          <ion-icon name="funnel-outline" aria-hidden="true" />
          <span class="only-read">Filter</span>
          @if (filter.value().length; as count) {
            <span class="count">{{ count }}</span>
          }
        </ion-button>
      } @else {
        <app-header-component end />
      }
      <app-routed-tabs base="/tabs/bookings" [tabs]="tabs()" />
    </app-frame>
  `,
})
export class BookingsPage extends RouteEnterPage {
  private readonly bookingService = inject(BookingService);
  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(LoaderService);
  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly trainerService = inject(TrainerService);
  private readonly userService = inject(UserService);
  private readonly routedTabs = viewChild(RoutedTabs);

  protected readonly filter = injectClassFilter();
  private readonly isInit = signal(false);
  protected readonly isOnClasses = computed(() => this.routedTabs()?.active() === 'classes');
  protected readonly title = computed(() => (this.tabs().length === 1 ? this.tabs()[0]!.title : 'Bookings'));
  /** A booking or a notification may land on a hidden screen, which needs the tab strip as its way out. */
  protected readonly tabs = computed(() =>
    this.screens().filter(({ key, isOffered }) => this.isInit() && (isOffered || key === this.routedTabs()?.active())),
  );
  private readonly screens = computed((): readonly (RoutedTab & { readonly isOffered: boolean })[] => {
    const { bookingService } = this;
    return [
      { key: 'my-booking', title: 'My Bookings', isOffered: !bookingService.settings.hide_calendar },
      { key: 'classes', title: 'Classes', isOffered: bookingService.offersClasses() },
      {
        key: 'sessions',
        title: 'Sessions',
        isOffered: bookingService.offersSessions(),
        open: () => this.openSessions(),
      },
    ];
  });

  ngOnEnter(): void {
    void (this.isInit() ? this.readSettings() : this.loader.hold(() => this.readSettings()));
  }

  protected async openCalendarFilter(): Promise<void> {
    const all = await this.loader.hold(() => this.trainerService.getAllWithDefault({ isShowAllDeactive: true }));
    const inputs = { trainers: this.trainerService.getAllActiveTrainer(all), trainerIds: this.filter.value() };
    const result = await this.dialogs.open(CalendarFilterModalComponent, inputs);
    if (result?.isChanges) this.filter.set(result.selectedIds);
  }

  private async readSettings(): Promise<void> {
    try {
      await this.userService.getClientSettings();
    } finally {
      this.isInit.set(true);
    }
    if (this.screens().some(({ isOffered }) => isOffered)) return;
    await this.navigation.navigateRoot('/tabs/dashboard', { replaceUrl: true });
  }

  /** As the only tab it opens by itself, so it replaces the history entry: Back would open it again. */
  private openSessions(): Promise<boolean> {
    return this.navParams.open('/booking-session', {}, { replaceUrl: this.tabs().length === 1 });
  }
}

export const BookingsPageModule: Routes = [{ path: '', component: BookingsPage }];
