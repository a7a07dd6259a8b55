import { Service } from '@angular/core';
import { listOf } from '#core/format/lists';
import { Calendar } from '#core/models/calendar/calendar';
import { CalendarEventModel } from '#core/models/calendar/calendar-event';
import { Timeslot } from '#core/models/calendar/timeslot';
import { ApiActionResult, ApiReply, mapData } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { asModels, soonestFirst } from './as-models';
import { calendarFilters, isFullFilter } from './calendar-rules';

interface Windows {
  readonly avail?: readonly object[];
  readonly blocked?: readonly object[];
}

interface TimeslotAnswer extends ApiActionResult {
  /** The details that were asked for; or why nothing was stored, with the windows that are in the way. */
  readonly result?: Readonly<Record<string, unknown>> & { readonly error?: string; readonly cross_bloks?: string };
}

type TimeslotChange =
  | { readonly mode: 'delete'; readonly id: string; readonly recurr: 0 | 1 }
  /** With the fields of the window's form; without a `block_id` it is a new one. */
  | { readonly mode: 'edit'; readonly block_id?: string; readonly type: string; readonly force_add?: number };

/** Events and availability windows for the calendar. */
@Service()
export class CalendarService extends ApiService {
  readonly isFullFilter = isFullFilter;

  /** From one day to another, both "yyyy-MM-dd", in the order of their start. */
  async getEvents(
    calendar_from: string,
    calendar_to: string,
    trainer_ids: readonly string[] = [],
  ): Promise<ApiReply<readonly CalendarEventModel[]> | undefined> {
    const filters = this.storage.isClientApp() ? {} : calendarFilters(this.state.calendarState);
    const params = { calendar_from, calendar_to, trainer_ids, ...filters };
    const reply = await this.hapiGet(Calendar.GET_EVENTS_REQUEST, params);
    return asModels(reply, CalendarEventModel, soonestFirst);
  }

  /** The windows of a month, which its first day names: a record for each day, the available ones first. */
  async getBlockedFrames(
    load_month: string,
    filter_trainers_ids: readonly string[] = [],
  ): Promise<ApiReply<readonly Timeslot[]> | undefined> {
    const params = { load_month, filter_trainers_ids };
    const reply = await this.hapiGet<Windows>(Calendar.GET_BLOCKED_FRAMES_REQUEST, params);
    return mapData(reply, ({ avail, blocked }) =>
      [...listOf(avail), ...listOf(blocked)].map((record) => new Timeslot(record)),
    );
  }

  getTimeSlot = (block_id: string) =>
    this.hapiQuery<TimeslotAnswer>(Calendar.SET_CALENDAR_TIMESLOT_REQUEST, { mode: 'get_details', block_id });
  setTimeSlot = (change: TimeslotChange) =>
    this.hapiSet<TimeslotAnswer>(Calendar.SET_CALENDAR_TIMESLOT_REQUEST, change);
}
