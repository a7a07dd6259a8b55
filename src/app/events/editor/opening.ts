import { inject } from '@angular/core';
import { EventService } from '#calendar/data/event.service';
import { injectReadReferenceLists, ReferenceLists } from '#calendar/data/reference-lists';
import { ClassTmpService, SessionTmpService } from '#calendar/data/templates.service';
import { ClientService } from '#core/data/client.service';
import { findById } from '#core/base/records-by-id';
import { TrainerService } from '#core/data/trainer.service';
import { AppConstants } from '#core/base/app-constants';
import { ToastService } from '#core/feedback/toast.service';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { Client } from '#core/models/clients/client';
import { Event } from '#core/models/calendar/event';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { Timeslot } from '#core/models/calendar/timeslot';
import { isTrainer, Trainer } from '#core/models/account/trainer';
import { anything, judge, Unanswered } from '#core/models/api-reply';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { EventForm, eventForm } from './event-form';
import { defaultMinutes, Editor, newEvent, savedEvent, SessionRequest, trainersFor } from './event-start';
import { templateFields } from './event-template';

/** What other pages hand over. Without an event or a window that has an id, something new is made. */
export interface EditorHandOver {
  readonly event?: Event;
  readonly defaultTab?: string;
  readonly timeslot?: Timeslot;
  /** Without one it is today. */
  readonly date?: Date;
  /** The date has a time that was chosen. */
  readonly isHourSegment?: boolean;
  readonly clientId?: string;
  readonly sessionApproved?: SessionRequest;
}

/** The lists that an event is made of. */
export interface References extends Readonly<ReferenceLists> {
  readonly classTemplates: readonly ClassTemplate[];
  readonly sessionTemplates: readonly SessionTemplate[];
}

export interface Opened {
  readonly event: EventForm;
  /** The event as the service has it; an empty one for a new event. */
  readonly record: Event;
  readonly references: References;
}

/** Before anything was loaded: a saved event is known by what the other page has handed over. */
export const nothingOpened = (event?: Event): Opened => ({
  event: event?.id ? savedEvent(event) : eventForm(),
  record: event?.id ? event : new Event(),
  references: { trainers: [], categories: [], locations: [], classTemplates: [], sessionTemplates: [] },
});

/** Prepares what the event page edits. The services cache the lists, so a visit seldom sends a request. */
export function injectOpening() {
  const business = inject(BusinessService);
  const classTmpService = inject(ClassTmpService);
  const clientService = inject(ClientService);
  const eventService = inject(EventService);
  const readLists = injectReadReferenceLists();
  const sessionTmpService = inject(SessionTmpService);
  const state = inject(StateService);
  const storage = inject(StorageService);
  const toast = inject(ToastService);
  const trainerService = inject(TrainerService);

  const editor = (): Editor => ({
    staffId: storage.getUser().trainer_id,
    mayEditAll: business.trainerAllowed(Trainer.CALENDAR_ALL_EDIT_PERMISSION),
    mayEditOwn: business.trainerAllowed(Trainer.CALENDAR_OWN_EDIT_PERMISSION),
  });

  async function openEvent(handed: Event): Promise<Opened> {
    const reply = await eventService.getById(handed.id);
    const verdict = judge(reply, anything);
    if (verdict.is === 'ended') throw new Unanswered(401);
    if (verdict.is === 'refused') toast.danger(verdict.error || AppConstants.CLIENT_ERROR_MESSAGE);
    const record = (verdict.is === 'done' && reply?.data) || handed;
    const event = savedEvent(record);
    event.hide_booking_prices = business.isBookingPriceHidden();
    return { event, record, references: await load(event) };
  }

  async function openNew(handed: EditorHandOver): Promise<Opened> {
    const { event: { is_class } = {}, date, isHourSegment, clientId, sessionApproved: request } = handed;
    const references = await load();
    const event = newEvent({
      ...{ date, isHourSegment, request },
      ...references,
      isClass: !!is_class && !request,
      clients: clientId ? [clientId] : [],
      user: storage.getUser(),
      editor: editor(),
      filter: state.calendarState.trainerIds,
    });
    event.hide_booking_prices = business.isBookingPriceHidden();
    return { event, record: new Event(), references };
  }

  /** Turns a new session into a class, or the other way round, and resets the fields that depend on the kind. */
  function turnInto(event: EventForm, isClass: boolean, references: References): void {
    const user = storage.getUser();
    const [none] = isClass ? references.classTemplates : references.sessionTemplates;
    Object.assign(event, { is_class: isClass }, none && templateFields(none, isClass, references), {
      durationM: defaultMinutes(user, isClass),
      cost: Number(user.default_cost) || 0,
    });
  }

  async function load(event?: EventForm): Promise<References> {
    const [{ trainers, categories, locations }, classTemplates, sessionTemplates] = await Promise.all([
      // Who has left may still be the trainer of this event.
      readLists({ isShowAssignedDeactive: true, trainerId: event?.trainer_id }),
      classTmpService.getAllWithDefault(),
      sessionTmpService.getAllWithDefault(),
    ]);
    return {
      ...{ categories, classTemplates, sessionTemplates },
      trainers: trainerChoices(trainers, event),
      locations: locations.toSorted((a, b) => a.name.localeCompare(b.name, undefined, { sensitivity: 'base' })),
    };
  }

  function trainerChoices(trainers: readonly Trainer[], event?: EventForm): readonly Trainer[] {
    const staff = trainers.filter(isTrainer);
    if (event?.disabled_edition) return staff;
    const allowed = trainersFor(staff, editor());
    const current = event && !findById(allowed, event.trainer_id) && findById(trainers, event.trainer_id);
    return current ? [...allowed, current] : allowed;
  }

  /** Some staff see the clients of other trainers only in an event that these are booked into. */
  function clientsOf({ id, clientSelected, clientIdsCore }: EventForm, isForced: boolean): Promise<readonly Client[]> {
    const { staffId } = editor();
    const isOwnOnly = business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION);
    const view = { assignedTo: staffId, keptIds: [...clientIdsCore, ...clientSelected] };
    return clientService.getList(isForced, id && staffId && isOwnOnly ? view : undefined);
  }

  /** Whose availability the user may set. */
  const windowTrainers = async () => trainersFor(await trainerService.getAll(), editor());

  return { openEvent, openNew, turnInto, clientsOf, windowTrainers };
}
