/*
 * Edits an availability window in place. The handlers assign straight to the object that came in
 * through the timeslot input, so there is no output to listen to and nothing is sent from here.
 * Switching the whole day or the recurrence also sets the fields that depend on it, and both ways
 * of choosing a recurrence end in changeOption.
 */
import { Component, computed, effect, input, linkedSignal, untracked } from '@angular/core';
import { getISODay, parseISO } from 'date-fns';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { Timeslot } from '#core/models/calendar/timeslot';
import { Trainer } from '#core/models/account/trainer';
import { Choice } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { TextDirective } from '#core/ui/form/text.directive';
import { tickedDays, WEEKDAYS } from '#core/models/payments/repeat';
import { Card } from '#core/ui/layout/card';
import { Switch } from '#core/ui/form/switch';
import { OptionTiles } from '#core/ui/form/option-tiles';
import { hasUntilDate, isWeekly } from './window-payload';

const { WEEKLY_NUM_TYPE, FORTNIGHT_NUM_TYPE, MONTHLY_NUM_TYPE, YEARLY_NUM_TYPE, RANGE_TYPE } = RecurringPeriod;

const TYPES = [
  { id: Timeslot.BLOCKED_TYPE, name: 'Unavailable' },
  { id: Timeslot.AVAIL_TYPE, name: 'Available' },
] as const;

/** The form of an availability window: when a trainer can be booked, or can't. It writes into the given window. */
@Component({
  selector: 'app-event-availability-component',
  imports: [Card, Choice, DateControlComponent, Field, NumberControlComponent, OptionTiles, Switch, TextDirective],
  templateUrl: './availability.widget.html',
})
export class EventAvailabilityComponent {
  readonly timeslot = input.required<Timeslot>();
  readonly trainers = input.required<readonly Trainer[]>();
  readonly errorFields = input<ReadonlySet<string>>(new Set());

  /**
   * The entry with the empty id is offered only while the window has no id, so the type of an
   * existing window can't be set back to none.
   */
  protected readonly types = computed(() => (this.timeslot().id ? TYPES : [{ id: '', name: 'Choose type' }, ...TYPES]));
  protected readonly trainerChoices = computed(() =>
    this.trainers().map(({ id, first_name, last_name }) => ({ id, name: `${first_name} ${last_name}` })),
  );
  protected readonly OPTIONS = [
    { id: WEEKLY_NUM_TYPE, name: 'Weekly' },
    { id: FORTNIGHT_NUM_TYPE, name: 'Fortnightly' },
    { id: MONTHLY_NUM_TYPE, name: 'Monthly' },
    { id: YEARLY_NUM_TYPE, name: 'Yearly' },
    { id: RANGE_TYPE, name: 'Date range' },
  ] as const;
  /**
   * A template reaches only members of its class, so the imported values and functions are
   * repeated here.
   */
  protected readonly RANGE_TYPE = RANGE_TYPE;
  protected readonly PERIODS = RecurringPeriod.REPEAT_TITLES;
  protected readonly WEEKDAYS = WEEKDAYS;
  protected readonly isWeekly = isWeekly;
  protected readonly hasUntilDate = hasUntilDate;
  protected readonly tickedDays = tickedDays;
  /** The weekday that the window was opened on. */
  protected readonly defaultDay = linkedSignal({
    source: this.timeslot,
    // Reading the date untracked leaves the window object as the one source: another window gives
    // a new day, an edited date does not. ISO days run from 1 for Monday to 7 for Sunday, so a
    // window on a Sunday gives '7'.
    computation: (window) => String(getISODay(parseISO(untracked(() => window.date)))),
  });

  /**
   * A linked signal is computed only when something reads it. Without this effect the first read
   * could come from changeOption, after the date was already edited.
   */
  constructor() {
    // Read once for each window, so that a date chosen later does not change it.
    effect(() => void this.defaultDay());
  }

  protected changeWholeDay(isWhole: boolean): void {
    const window = this.timeslot();
    window.wholeday = isWhole;
    // Times entered earlier are overwritten here. Switching the whole day on leaves them as they
    // are.
    if (!isWhole) Object.assign(window, { start_time: '09:00', end_time: '18:00' });
  }

  protected changeRecurring(isRecurring: boolean): void {
    this.timeslot().is_recurring = isRecurring;
    // A rule that no longer shows must not keep the window from being saved.
    this.changeOption(isRecurring ? WEEKLY_NUM_TYPE : '');
  }

  protected changeOption(option: string): void {
    const window = this.timeslot();
    window.frequency_type = option;
    // The type is set first, because isWeekly looks at the window. Earlier ticks are dropped: with
    // default day '3' the result is { 3: true }. For other options repeat_days stays untouched.
    if (isWeekly(window)) window.repeat_days = { [this.defaultDay()]: true };
  }

  protected tickDay(day: string, isTicked: boolean): void {
    const window = this.timeslot();
    // An unticked day stays in the record as false, so { 3: true } becomes { 3: false }. Whoever
    // reads it has to look at the values, not just the keys.
    window.repeat_days = { ...window.repeat_days, [day]: isTicked };
  }
}
