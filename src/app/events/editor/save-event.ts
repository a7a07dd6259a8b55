import { computed, inject, signal } from '@angular/core';
import { EventBody, EventService } from '#calendar/data/event.service';
import { noticeDeed } from '#clients/data/notify-rules';
import { findById } from '#core/base/records-by-id';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { joinMarkup } from '#core/format/markup';
import { oneAtATime } from '#core/feedback/one-at-a-time';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isSet } from '#core/format/checks';
import { Client } from '#core/models/clients/client';
import { Event } from '#core/models/calendar/event';
import { StateService } from '#core/state/state.service';
import { EventBookedClientPopup } from './booked-client-popup.dialog';
import { EventForm } from './event-form';
import { restrictionFields } from './event-loaders';
import { doublePayload, eventPayload, hasSeries, Problem, problemsOf, Restrictions, spacesOf } from './event-payload';
import { resync } from './event-resync';
import { EventRecurringChangesConfirmation } from './recurring-changes.dialog';
import {
  clientChangesNotice,
  DOUBLE_QUESTION,
  freeQuestion,
  invoiceQuestion,
  laterClientsQuestion,
  notDeductedNotice,
  removalQuestion,
  savedNotice,
} from './save-texts';

/** What a step adds to the payload. Nothing when the save ends there. */
type Additions = Pick<EventBody, 'update_invoices' | 'not_update_future_clients' | 'full_events'> | undefined;

/**
 * Saves an event: `const saving = injectSaveEvent()`. Every step waits for the one before. Where a question is not
 * answered, or a request fails, the save ends: the form keeps everything, and the next try begins anew.
 */
export function injectSaveEvent() {
  const alert = inject(AlertService);
  const dialogs = inject(DialogService);
  const eventService = inject(EventService);
  const run = injectRun();
  const state = inject(StateService);
  const toast = inject(ToastService);

  /** What was wrong at the last save, as far as it still is. */
  const openProblems = signal<() => ReturnType<typeof problemsOf>>(() => []);
  const errorFields = computed<ReadonlySet<string>>(
    () => new Set(openProblems()().flatMap(({ field }) => field ?? [])),
  );
  const clearErrors = () => openProblems.set(() => []);

  /** Resolves with the event as the service has it now, or with nothing. `isFuture` means the rest of its series too. */
  const save = oneAtATime(
    async (event: EventForm, clients: readonly Client[], isFuture: boolean | undefined = false) => {
      const problems = problemsOf(event, isFuture);
      openProblems.set(() =>
        problemsOf(event, isFuture).filter((now) => problems.some(({ field }) => field === now.field)),
      );
      if (problems.length) return void toast.danger(joinMarkup(messagesOf(problems), ' <br/>'));

      if (!event.id) {
        const restrictions = await restrictionsOf(event);
        if (!restrictions || !(await isTimeFree(event))) return undefined;
        return await send(event, false, eventPayload(event, false, restrictions));
      }

      const invoices = await askForInvoices(event);
      const clientList = invoices && (isFuture ? await askForLaterOnes(event) : await removeClients(event, clients));
      if (!clientList) return undefined;
      const [restrictions, isCurrent] = await Promise.all([restrictionsOf(event), isUpToDate(event)]);
      if (!restrictions || !isCurrent) return undefined;
      return await send(event, isFuture, {
        ...eventPayload(event, isFuture, restrictions),
        ...invoices,
        ...clientList,
      });
    },
  );

  /**
   * A class template that was chosen in this editor brings restrictions of its own. Those of a saved class are taken over
   * where they were not edited here: others may have changed them, and they may not have loaded with the editor.
   */
  async function restrictionsOf(event: EventForm): Promise<Restrictions | undefined> {
    const { id, is_class, isClassTemplateChanges, class_type_id: class_template_id } = event;
    const isOfTemplate = isClassTemplateChanges && class_template_id;
    if (!is_class || (!isOfTemplate && !id)) return event;
    const source = isOfTemplate ? { class_template_id } : { event_id: id };
    const answer = await run.lookUp(() => eventService.getBookingRestrictions(source));
    if (!answer?.restrict_booking_opts) return answer && event;
    if (isOfTemplate) return Object.assign({}, event, restrictionFields(answer));
    event.fill(restrictionFields(answer));
    return event;
  }

  async function isTimeFree(event: EventForm): Promise<boolean> {
    const answer = await run.lookUp(() => eventService.setDoubleEvent(doublePayload(event)));
    return !!answer && (isSet(answer.nodouble) || !!(await alert.confirm(DOUBLE_QUESTION)));
  }

  async function askForInvoices(event: EventForm): Promise<Additions> {
    const answer = await run.lookUp(() => eventService.getInvoiceExists(event.id));
    if (!answer) return undefined;
    if (!isSet(answer.there_invoices)) return {};
    const isUpdated = await alert.confirm(invoiceQuestion(event));
    return isUpdated === undefined ? undefined : isUpdated ? { update_invoices: 1 } : {};
  }

  /** Removed clients who had booked by themselves can be notified and refunded. */
  async function removeClients(event: EventForm, clients: readonly Client[]): Promise<Additions> {
    const isRemoved = (id: string) => !event.clientSelected.includes(id);
    if (!event.clientIdsCore.some(isRemoved)) return {};
    // Loaded again each time, so that clients removed by an earlier attempt are not notified or refunded twice.
    const booked = await run.load(() => eventService.getBookedClients(event.id));
    if (!booked) return undefined;
    const removed = Object.entries(booked).filter(([id]) => isRemoved(id));
    if (!removed.length) return {};
    const templates = removed.map(([clientId, { type, message = '' }]) => ({
      ...{ clientId, type, message },
      header: nameOf(event, clients, clientId),
    }));
    const choice = await dialogs.open(
      EventBookedClientPopup,
      { message: removalQuestion(event), templates },
      { shape: 'popup', isLocked: true },
    );
    if (!choice) return undefined;
    const answer = await run({
      send: () =>
        eventService.setBookedClients({
          event_id: event.id,
          clients_ids: removed.map(([id]) => id),
          notify: choice.confirm,
          refund_clients_ids: choice.refundClientIds,
          class_max_number: spacesOf(event),
        }),
      expect: 'present',
      done: null,
      changes: ['events', 'money'],
    });
    return answer && {};
  }

  /** What becomes of the clients of the later events. */
  async function askForLaterOnes(event: EventForm): Promise<Additions> {
    const { id: eventId, is_class: isClass, hide_booking_prices, clientSelected: clients } = event;
    const isFree = !(isClass ? event.class_rate : event.cost);
    const question = freeQuestion(event, state.globalState.currencySign ?? '');
    if (isFree && !hide_booking_prices && !(await alert.confirm(question))) return undefined;

    const params = { event_id: eventId, clients, ...(isClass && { class_max_number: spacesOf(event) }) };
    const answer = await run.lookUp(() => eventService.getSerieCheckClients(params));
    if (!answer) return undefined;
    if (!answer.success) return { not_update_future_clients: false };
    if (Object.keys(answer.action_for_clients ?? {}).length) {
      const inputs = { info: answer, isClass, eventId };
      const choice = await dialogs.open(EventRecurringChangesConfirmation, inputs);
      const { fullEvents } = choice ?? {};
      return choice && { ...(fullEvents && { full_events: fullEvents }), not_update_future_clients: true };
    }
    const isReplaced = await alert.confirm(laterClientsQuestion(event));
    return isReplaced === undefined ? undefined : { not_update_future_clients: isReplaced };
  }

  /** Takes over what others changed meanwhile. The trainer has to check a changed client list before it is saved. */
  async function isUpToDate(event: EventForm): Promise<boolean> {
    const current = await run.lookUp(() => eventService.getById(event.id));
    if (!current) return false;
    // If the event no longer exists, the save itself is refused.
    const { left, added } = current instanceof Event ? resync(event, current) : { left: [], added: [] };
    if (!left.length && !added.length) return true;
    // Not waited for: who has read it may tap the button again at once.
    void alert.info(clientChangesNotice(!!left.length, !!added.length));
    return false;
  }

  async function send(event: EventForm, isFuture: boolean, payload: EventBody): Promise<Event | undefined> {
    const answer = await run({
      once: event.id ? noticeDeed(event.id, payload) : ['new event'],
      send: async () => {
        const reply = await eventService.save(payload);
        // The saved event alone says whether it was saved, whatever else the answer holds.
        return reply?.data?.new_events && Object.keys(reply.data.new_events).length
          ? { result: true as const, data: { ...reply.data, errors: undefined } }
          : reply && { ...reply, result: undefined };
      },
      done: null,
      refused: (errors) => errors || 'Unable to change event',
      changes: ['events', 'money'],
    });
    if (!answer) return undefined;
    const { new_events = {}, new_ids = event.id } = answer.data;
    return finish(event, new Event({ id: new_ids, ...new_events[new_ids] }), isFuture);
  }

  /** What follows from a saved event, even when the page was left meanwhile. */
  async function finish(event: EventForm, saved: Event, isFuture: boolean): Promise<Event> {
    toast.info(savedNotice(event, hasSeries(event, isFuture)));
    event.id = saved.id;
    event.keep();

    const clientsSpecify = event.clientsSpecify.filter(({ key }) => event.clientSelected.includes(key));
    const isDeducted =
      !clientsSpecify.length ||
      (await run({
        send: () => eventService.saveSpecifyServiceToDeduct({ id: saved.id, clientsSpecify }),
        done: null,
      }));
    if (!isDeducted) await alert.info(notDeductedNotice(event));
    return saved;
  }

  return { clearErrors, save, errorFields };
}

const messagesOf = (problems: readonly Problem[]) => problems.map(({ message }) => message);

/** Only the event's own record names a client who has been deleted since. */
function nameOf({ event_clients }: EventForm, clients: readonly Client[], id: string): string {
  const { first = '', last = '' } =
    findById(clients, id) ?? event_clients.find(({ client_id }) => String(client_id) === id)?.client_info ?? {};
  return `${first} ${last}`;
}
