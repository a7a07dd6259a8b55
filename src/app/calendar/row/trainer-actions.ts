/*
 * Opens a sheet of actions for one event and carries out the one that is picked: some lead to a
 * page, others to a dialog or a confirmation. The page actions resolve with false straight away,
 * the others with whatever their own step returns, and a sheet closed without a choice gives
 * undefined. The injecting function has to run in an injection context, the returned one does not.
 */
import { inject } from '@angular/core';
import { DialogService, lazyDialog } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Event } from '#core/models/calendar/event';
import { EventService } from '../data/event.service';
import { injectAttendees } from '../widgets/attendees';
import { EventDisplay } from './event-display';
import { EventItemPopoverComponent } from './event-item-popover.dialog';
import { injectMessageAttendees } from './message-attendees';
import { injectOpenPage } from './open-page';
import { content } from '#core/models/api-reply';

const UNRECONCILE_DIALOG = lazyDialog(() =>
  import('./event-unreconcile.dialog').then((m) => m.EventUnreconcileComponent),
);

/** Asks a trainer what to do with an event, and does it. */
export function injectTrainerActions() {
  const chooseAttendees = injectAttendees({ isOwnOnly: true });
  const dialogs = inject(DialogService);
  const eventService = inject(EventService);
  const messageAttendees = injectMessageAttendees();
  const open = injectOpenPage();
  const run = injectRun();

  async function unreconcile(event: Event): Promise<void> {
    // Two steps can end this early: the info does not load, or the dialog is dismissed. An empty
    // list of ids passes the check below, because an array is truthy, so unreconciling goes ahead
    // with nobody getting anything back.
    const info = await run.load(() => eventService.getUnreconcileInfo(event.id), content);
    const clientIds = info && (await dialogs.open(UNRECONCILE_DIALOG, { info }));
    if (!clientIds) return;
    await eventService.change({
      send: () => eventService.unreconcile(event.id, clientIds),
      expect: 'success',
      done: event.is_class ? 'Class has been unreconciled' : 'Session has been unreconciled',
      changes: ['events', 'money'],
    });
  }

  return async (event: Event, eventDisplay: EventDisplay, isCalendarEvent: boolean): Promise<unknown> => {
    const inputs = { event, eventDisplay, isCalendarEvent };
    switch (await dialogs.open(EventItemPopoverComponent, inputs, { shape: 'sheet' })) {
      case 'edit':
        // The page gets an Event of its own, so fields it sets on that object do not show up in
        // the row.
        return open('/event', { event: new Event(event) });
      case 'wait':
        // The same page as for editing, opened on the waiting list tab.
        return open('/event', { event: new Event(event), defaultTab: Event.FORM_WAITING_LIST_TAB });
      case 'checkin':
        // Merges both into one new Event. The display values come last and win where a name occurs
        // in both.
        return open('/event-check-in', { event: Object.assign(new Event(), event, eventDisplay) });
      case 'message':
        return messageAttendees(event);
      case 'reconcile':
        return open('/event-reconcile', { event, eventDisplay });
      case 'unreconcile':
        return unreconcile(event);
      case 'client':
        return chooseAttendees(event);
      case 'cancel':
        // The flag tells the shared confirmation which way to go: true cancels, false restores.
        return eventService.openCancelConfirm(event, true);
      case 'uncancel':
        return eventService.openCancelConfirm(event, false);
      case 'delete':
        return eventService.openDeleteConfirm(event);
      default:
        return undefined;
    }
  };
}
