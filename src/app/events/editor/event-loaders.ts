import { inject } from '@angular/core';
import { checkedIds } from '#calendar/data/booking-rules';
import { BookingRestrictions, DeductibleServices, EventService } from '#calendar/data/event.service';
import { ToastService } from '#core/feedback/toast.service';
import { serverHtml } from '#core/format/server-html';
import { withFlags } from '#core/models/record';
import { Workout } from '#core/models/training/workout';
import { ApiReply } from '#core/models/api-reply';
import { rowsOf } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { ClientServices, EventForm, ReconciledRow, WaitingListEntry } from './event-form';

/**
 * What belongs to one event and is loaded beside it. The first functions write only their own fields of the form, and
 * leave them alone when nothing came; the last ones give rows for the lists of the form.
 */
export function injectEventLoaders() {
  const eventService = inject(EventService);
  const toast = inject(ToastService);

  /** Nothing when none came. That is told in no step's place: a client who was just moved up is in the class. */
  const answerTo = async <T>(request: Promise<ApiReply<T> | undefined>) =>
    request.then((reply) => ({ data: dataOf(reply) })).catch(toast.failure);

  return {
    /** The rooms and resources that events share. */
    rooms: async () => (await answerTo(eventService.getRoomShare()))?.data,

    /** Why the trainer may not have time then, as HTML; an empty text when nothing is in the way. */
    async rosterAndBlocksCheck(start: string, trainerId: string): Promise<string | undefined> {
      const answer = await answerTo(eventService.getRosterBlocksInteraction(start, start, trainerId));
      if (!answer) return undefined;
      const { roster_warning = '', blocked_warning = '' } = answer.data;
      const warning = `${roster_warning || ''}${blocked_warning || ''}`;
      const isBlocked = warning.toLowerCase().includes('this date and time is inside blocked time frame.');
      return isBlocked ? 'This time is within an unavailable window' : warning;
    },

    /** The packages and memberships that the chosen clients could pay with. */
    async getSpecifyServiceToDeduct(event: EventForm): Promise<void> {
      const { clientSelected } = event;
      event.fill({ servicesToDeduct: null });
      const answer = clientSelected.length
        ? await answerTo(eventService.getSpecifyServiceToDeduct(event))
        : { data: {} };
      // Other clients may have been chosen meanwhile: their answer is under way.
      if (answer && event.clientSelected === clientSelected) {
        event.fill({ servicesToDeduct: servicesByClient(answer.data) });
      }
    },

    async getBookingRestrictions(event: EventForm): Promise<void> {
      const answer = await answerTo(eventService.getBookingRestrictions({ event_id: event.id || undefined }));
      if (answer) event.fill({ bookingRestrictions: answer.data, ...restrictionFields(answer.data) });
    },

    /** The attendance of a reconciled event's clients. */
    reconciledClients: async ({ id, hide_booking_prices }: EventForm): Promise<readonly ReconciledRow[]> => {
      const { clients } = dataOf(await eventService.getClientsAttendance(id));
      return (clients ?? []).map((client, index) => {
        const [first = '', last = ''] = client.client_name.split(' ');
        const title = client.reconcile_title ?? '';
        const isHidden = hide_booking_prices && title.includes('charged');
        return { ...client, id: String(index), first, last, reconcile_title: isHidden ? '' : title };
      });
    },

    workouts: async ({ id }: EventForm) =>
      rowsOf(await eventService.getWorkout(id)).map((record) => new Workout(record)),

    waitingList: async ({ id }: EventForm): Promise<readonly WaitingListEntry[]> =>
      rowsOf(await eventService.getWaitingList(id)).map((entry) => ({ ...entry, id: String(entry.id) })),

    /** Clients who could not be moved into the class. */
    waitingListFailed: async ({ id }: EventForm): Promise<readonly WaitingListEntry[]> =>
      rowsOf(await eventService.getWaitingListFailed(id)).map(({ id: list_id, client_id, client_name }) => ({
        id: String(client_id),
        list_id,
        name: client_name,
      })),
  };
}

/** What a class may be booked with, as the form holds it. */
export const restrictionFields = ({ restrict_booking_opts = '', packages, memberships }: BookingRestrictions) => ({
  restrict_booking_opts,
  ...(restrict_booking_opts?.includes('package_membership') && {
    restrict_booking_package_ids: checkedIds(packages),
    restrict_booking_membership_ids: checkedIds(memberships),
  }),
});

const servicesByClient = (answer: Readonly<Record<string, DeductibleServices>>): Record<string, ClientServices> =>
  Object.fromEntries(Object.entries(answer).map(([clientId, held]) => [clientId, servicesOf(withFlags(held))]));

const servicesOf = ({ packages, memberships, ...charged }: DeductibleServices): ClientServices => ({
  packages: Object.entries(packages ?? {}).map(([id, held]) => ({ id, name: serverHtml(held.package_name_f) })),
  memberships: Object.entries(memberships ?? {}).map(([id, held]) => ({
    id,
    name: serverHtml(held.membership_name_f.replace('-1 left from -1', 'unlimited')),
  })),
  client_package_id: charged.client_package_id || '',
  membership_owing_id: charged.membership_owing_id || '',
});
