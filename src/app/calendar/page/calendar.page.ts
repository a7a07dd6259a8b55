import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { interval, take } from 'rxjs';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { ToastService } from '#core/feedback/toast.service';
import { Trainer } from '#core/models/account/trainer';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { StorageKeys } from '#core/base/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { keepFresh } from '#core/page/keep-fresh';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { Stale } from '#core/ui/lists/stale.directive';
import { TrainerSelectionComponent } from '#core/ui/pickers/trainer-selection';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { injectCalendarFeed } from './calendar-feed';
import { ClockService } from '#core/data/clock.service';
import { DateBar } from '../widgets/date-bar.widget';
import { DayView } from './day-view.widget';
import { EventSkeletonListComponent } from '../widgets/event-skeleton-list.widget';
import { CalendarOnthersFilterComponent, FILTER_FIELDS, FILTER_KEYS } from './filters.dialog';
import { MonthView } from './month-view.widget';
import { injectMonthWindows } from './month-windows';
import { PeriodPager } from '../widgets/period-pager.widget';
import { dayKey, Mode, move, period } from '../data/periods';
import { injectReferenceLists } from '../data/reference-lists';
import { injectTrainerFilter } from '../data/trainer-filter';
import { injectWeekStart } from '../data/week-start';
import { WeekView } from './week-view.widget';

const CALENDAR_TABS = [
  { key: 'day', title: 'Day' },
  { key: 'week', title: 'Week' },
  { key: 'month', title: 'Month' },
] as const;

/** Milliseconds until the other views are rendered ahead, one after the other. */
const PRERENDER_DELAY = 1500;

/**
 * The trainer's calendar by day, week and month. Its state is in the store, and outlasts the page. Clients see their
 * bookings with their own trainer here, though none of their tabs leads to it.
 */
@Component({
  selector: 'app-calendar',
  imports: [
    DateBar,
    DayView,
    EventSkeletonListComponent,
    Face,
    Frame,
    IonButton,
    IonIcon,
    MonthView,
    PeriodPager,
    ReloadFailed,
    Stale,
    TabStrip,
    WeekView,
  ],
  templateUrl: './calendar.page.html',
  styleUrl: './calendar.page.scss',
})
export class CalendarPage extends RouteEnterPage {
  private readonly business = inject(BusinessService);
  private readonly clock = inject(ClockService);
  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(LoaderService);
  private readonly navParams = inject(NavParamsService);
  private readonly state = inject(StateService);
  private readonly storage = inject(StorageService);
  private readonly toast = inject(ToastService);
  private readonly trainerFilter = injectTrainerFilter(StorageKeys.TRAINER_FILTER_CALENDAR_KEY);

  protected readonly CALENDAR_TABS = CALENDAR_TABS;
  protected readonly isClient = this.storage.isClientApp();
  private readonly week = injectWeekStart();
  protected readonly weekStart = this.week.weekStart;
  protected readonly showCalendar = this.week.showCalendar;
  protected readonly feed = injectCalendarFeed(this.weekStart);
  protected readonly windows = injectMonthWindows(this.weekStart);
  private readonly references = injectReferenceLists();
  protected readonly lists = this.references.lists;

  protected readonly slice = computed(() => this.state.calendarState);
  /** The views opened so far, with the date of each. They stay rendered, so that switching back is quick. */
  protected readonly views = linkedSignal<readonly [Mode, Date], ReadonlyMap<Mode, Date>>({
    source: () => [this.slice().mode, this.slice().currentDate],
    computation: ([mode, date], before) => new Map(before?.value).set(mode, date),
  });
  protected readonly filterCount = computed(() => FILTER_FIELDS.filter((field) => this.slice()[field].length).length);
  protected readonly mayChooseTrainers = computed(this.trainerFilter.isAllowed);
  protected readonly isAllowFab = computed(
    () =>
      !this.isClient &&
      (this.business.trainerAllowed(Trainer.CALENDAR_ALL_EDIT_PERMISSION) ||
        this.business.trainerAllowed(Trainer.CALENDAR_OWN_EDIT_PERMISSION)),
  );

  /** Chosen in the sessions and classes that are added during this visit. */
  private readonly bookedClient = signal<string | undefined>(undefined);

  constructor() {
    super();
    const { calendarState: slice } = this.state;
    slice.mode = 'day';
    if (!slice.isInit) {
      slice.currentDate = this.clock.now();
      this.restoreFilters();
    }
    keepFresh(() => this.state.calendarState.events, this.feed.getEvents);
    keepFresh(this.windows.list, this.windows.load);
    this.followToday();
    interval(PRERENDER_DELAY)
      .pipe(take(2), takeUntilDestroyed())
      .subscribe((turn) => this.prepare(turn ? 'month' : 'week'));
  }

  ngOnEnter(): void {
    const { clientId, isOpenBooking } = this.navParams.read('/tabs/calendar');
    // The visit goes on after one of them was added, or its editor was closed.
    if (isOpenBooking || this.state.previousRoute !== '/event') this.bookedClient.set(isOpenBooking && clientId);
    // Or the next visit would choose the client again.
    if (isOpenBooking) this.navParams.clear();
  }

  protected readonly doRefresh = () => {
    // They may have failed to load with the page.
    void this.references.load();
    return Promise.all([this.feed.getEvents(), this.windows.load()]);
  };

  /** Failed to load, and was never there before. */
  protected isMissing(mode: Mode, date: Date): boolean {
    return !!this.feed.failure() && !this.feed.isKnown(period(mode, date, this.weekStart()));
  }

  protected segmentChanged(mode: unknown): void {
    // Only after the tab strip has measured itself: with another view in the DOM, that would lay out the whole view.
    requestAnimationFrame(() => {
      this.state.calendarState.mode = mode as Mode;
      void this.feed.complete();
    });
  }

  protected turn(steps: 1 | -1): void {
    const { mode, currentDate } = this.slice();
    this.show(move(mode, currentDate, steps));
  }

  protected readonly onMonthDayClick = (day: Date) => this.show(day);

  private show(date: Date): void {
    this.state.calendarState.currentDate = date;
    void this.feed.complete();
  }

  protected hourSegmentClicked(time: Date): void {
    this.state.calendarState.currentDate = time;
    this.onFabClick(true);
  }

  protected onFabClick(isHourSegment?: true): void {
    const { currentDate } = this.slice();
    const isToday = dayKey(currentDate) === this.clock.today();
    void this.navParams.open('/event', {
      // Today is the default, and follows the clock.
      date: isToday && !isHourSegment ? undefined : currentDate,
      isHourSegment,
      clientId: this.bookedClient(),
    });
  }

  protected async openCalendarFilter(): Promise<void> {
    const { calendarState: slice } = this.state;
    const trainers = this.lists().trainers.filter(({ is_deactivated }) => !is_deactivated);
    const result = await this.dialogs.open(TrainerSelectionComponent, {
      trainers,
      selectedIds: slice.trainerIds,
      isShowSelectAll: true,
      isManage: true,
    });
    if (!result?.isChanges) return;
    slice.trainerIds = result.selectedIds;
    this.trainerFilter.write(result.selectedIds);
    this.feed.restart();
  }

  protected async openCalendarOtherFilter(): Promise<void> {
    const { calendarState: slice } = this.state;
    const { categoryIds, locationIds, clientIds, rememberOtherFilter } = slice;
    const filters = await this.dialogs.open(CalendarOnthersFilterComponent, {
      categories: this.lists().categories,
      locations: this.lists().locations,
      // The other filters work without them.
      clients: (await this.loader.hold(() => this.references.clients()).catch(this.toast.failure)) ?? [],
      categoryIds,
      locationIds,
      clientIds,
      rememberOtherFilter,
    });
    if (!filters) return;
    const { isChanges, ...chosen } = filters;
    Object.assign(slice, chosen);
    if (isChanges) this.feed.restart();
  }

  /** The trainer's own calendar, unless others were chosen on this device; and the filters that were to be kept. */
  private restoreFilters(): void {
    const { calendarState: slice } = this.state;
    slice.trainerIds = this.trainerFilter.read();
    slice.rememberOtherFilter = !!this.storage.getNativeStorage(StorageKeys.CALENDER_REMEMBER_OTHERS_FILTER_KEY);
    if (slice.rememberOtherFilter) {
      for (const field of FILTER_FIELDS) {
        slice[field] = this.storage.getNativeStorage<readonly string[]>(FILTER_KEYS[field]) ?? [];
      }
    }
    slice.isInit = true;
  }

  /** Renders a view before it is first opened, so that this is as quick as later. */
  private prepare(mode: Mode): void {
    this.views.update((views) => (views.has(mode) ? views : new Map(views).set(mode, this.slice().currentDate)));
  }

  /** At midnight, a calendar that shows today moves on to the new day. */
  private followToday(): void {
    let today = dayKey(this.clock.now());
    effect(() => {
      const now = this.clock.now();
      const before = today;
      today = dayKey(now);
      untracked(() => today !== before && dayKey(this.slice().currentDate) === before && this.show(now));
    });
  }
}

export const CalendarPageModule: Routes = [{ path: '', component: CalendarPage }];
