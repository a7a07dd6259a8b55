/*
 * Names the three things the editor can make and works out which tabs an event shows. The keys are
 * plain strings that the page compares with its active tab; the tabs of an event are rebuilt from
 * the form's fields, and hidden ones are dropped.
 */
import { Event } from '#core/models/calendar/event';
import { EventForm } from './event-form';

export const SESSION_TAB = 'session_tab';
export const CLASSS_TAB = 'class_tab';
export const AVAILABILITY_TAB = 'availability_tab';

/** What the page can create. */
export const MAIN_TABS = [
  { key: SESSION_TAB, title: 'Book Session' },
  { key: CLASSS_TAB, title: 'Book Class' },
  { key: AVAILABILITY_TAB, title: 'Set Availability' },
] as const;

/** The tabs of one event. Some need a saved one. */
export function subTabsOf({ id, is_class, classUnlimited, disabled_edition, waitingListCount }: EventForm) {
  // Workouts and the waiting list need an id to belong to, and an event that may still be edited.
  const isOpen = !!id && !disabled_edition;
  return [
    { key: Event.FORM_DETAILS_TAB, title: 'Details', isShown: true },
    { key: Event.FORM_NOTES_TAB, title: 'Notes', isShown: true },
    { key: Event.FORM_WORKOUT_TAB, title: 'Workout', isShown: isOpen },
    {
      key: Event.FORM_WAITING_LIST_TAB,
      title: 'Waiting list',
      count: waitingListCount,
      isShown: isOpen && is_class && !classUnlimited,
    },
  ].filter(({ isShown }) => isShown);
}
