import { inject, Signal, signal } from '@angular/core';
import { CalendarService } from '#calendar/data/calendar.service';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { oneAtATime } from '#core/feedback/one-at-a-time';
import { injectRun } from '#core/feedback/run';
import { Timeslot } from '#core/models/calendar/timeslot';
import { Trainer } from '#core/models/account/trainer';
import { changedFields } from '#core/feedback/draft';
import { mayHaveChanged } from '#core/state/topics';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { injectMarks } from '#core/ui/form/rules';
import { TimeslotDeletePopup } from './timeslot-delete-popup.dialog';
import { savedWindow, WINDOW_RULES, windowForm, windowPayload, windowTrainers } from './window-payload';

/** What the event page needs of an availability window. The page draws its head and its foot. */
export interface WindowEditor {
  readonly timeslot: Signal<Timeslot>;
  /** False until the details of an existing window have come: a save would overwrite them. */
  readonly isReady: Signal<boolean>;
  /** The trainers to choose from, those of the calendar's filter first. */
  readonly trainers: Signal<readonly Trainer[]>;
  readonly errorFields: Signal<ReadonlySet<string>>;
  /** Of an existing window, against what was loaded. A new one never counts as changed. */
  isChanged(): boolean;
  /** An existing window, or a new one on `date` ("yyyy-MM-dd"). `trainers`: those whom the user may edit. */
  open(timeslot: Timeslot | undefined, date: string, trainers: readonly Trainer[]): Promise<void>;
  /** For a new one that starts on another day by now. What was edited stays. */
  moveTo(date: string): void;
  /** Both resolve with whether it was done, a removal also when it may have been; the page leaves then. */
  save(isFuture?: boolean): Promise<boolean | undefined>;
  remove(): Promise<boolean>;
}

export function injectWindowEditor(): WindowEditor {
  const alert = inject(AlertService);
  const calendarService = inject(CalendarService);
  const dialogs = inject(DialogService);
  const marks = injectMarks(WINDOW_RULES);
  const run = injectRun();
  const state = inject(StateService);
  const storage = inject(StorageService);

  const timeslot = signal(windowForm());
  const isReady = signal(false);
  const trainers = signal<readonly Trainer[]>([]);
  /** The calendar's record of an existing window, and the window as the service has it. */
  let [known, saved] = [timeslot(), timeslot()];

  const asSent = (window: Timeslot) => JSON.stringify(windowPayload(window));

  async function open(existing: Timeslot | undefined, date: string, choices: readonly Trainer[]): Promise<void> {
    const { account_owner_trainer_id, trainer_id } = storage.getUser();
    const ownId = account_owner_trainer_id || trainer_id || '';
    const choice = windowTrainers(choices, state.calendarState.trainerIds, ownId);
    trainers.set(choice.trainers);
    const fresh = existing ?? { date, until_date: date, trainer_id: ownId, slot_trainer_id: choice.chosenId };
    known = saved = windowForm(fresh);
    timeslot.set(windowForm(fresh));
    isReady.set(!existing || (await read()));
  }

  function moveTo(date: string): void {
    const edits = changedFields(timeslot(), saved);
    saved = Object.assign(windowForm(saved), { date, until_date: date });
    timeslot.set(Object.assign(windowForm(saved), edits));
  }

  /** What was edited here stays; the rest is as others have left it. */
  async function read(): Promise<boolean> {
    const answer = await run({ send: () => calendarService.getTimeSlot(known.id), done: null });
    const details = answer?.data.result;
    if (!details) return false;
    const edits = changedFields(timeslot(), saved);
    saved = savedWindow(known, details);
    timeslot.set(Object.assign(savedWindow(known, details), edits));
    return true;
  }

  async function send(isFuture: boolean, isForced = false): Promise<boolean> {
    if (timeslot().id && !(await read())) return false;
    let conflict: string | undefined;
    const isSaved = !!(await run({
      once: !timeslot().id && ['new timeslot'],
      send: async () => {
        const reply = await calendarService.setTimeSlot(windowPayload(timeslot(), isFuture, isForced));
        const { error, cross_bloks } = reply?.data?.result ?? {};
        conflict = error ? cross_bloks : undefined;
        // No toast for overlapping windows: the trainer is asked below.
        return conflict ? undefined : reply && { ...reply, error: reply.error || error };
      },
      expect: 'success',
      done: 'Timeslot is saved',
      refused: (error) => error || 'Unable to save timeslot',
      changes: ['windows'],
    }));
    if (!conflict) return isSaved;
    const message = html`This overlaps/conflicts with existing set time windows:<br /><strong>${conflict}</strong><br />
      Would you like to proceed anyway?`;
    return !!(await alert.confirm({ message })) && send(isFuture, true);
  }

  /** The busy layer is gone before the question about an overlap shows: a tap in between must not send again. */
  const save = oneAtATime(async (isFuture?: boolean) => marks.check(timeslot()) && send(!!isFuture));

  async function remove(): Promise<boolean> {
    const { id, is_recurring, type } = saved;
    const isAvailable = type === Timeslot.AVAIL_TYPE;
    const choice = is_recurring
      ? await dialogs.open(
          TimeslotDeletePopup,
          { type: isAvailable ? 'Available' : 'Unavailable' },
          { shape: 'popup', isLocked: true },
        )
      : { isDeleteRecurring: false };
    if (!choice) return false;
    const message = isAvailable
      ? 'Are you sure to remove this available time?'
      : 'Are you sure to remove this unavailable time?';
    const removal = run({
      ...(!is_recurring && { ask: { message } }),
      send: () => calendarService.setTimeSlot({ mode: 'delete', id, recurr: choice.isDeleteRecurring ? 1 : 0 }),
      expect: 'success',
      done: 'Timeslot is removed',
      removes: true,
      changes: ['windows'],
    });
    return mayHaveChanged(removal);
  }

  return {
    timeslot: timeslot.asReadonly(),
    isReady: isReady.asReadonly(),
    trainers: trainers.asReadonly(),
    errorFields: marks.wrong,
    isChanged: () => !!timeslot().id && asSent(timeslot()) !== asSent(saved),
    open,
    moveTo,
    save,
    remove,
  };
}
