/*
 * Runs one table of cases against eventActions. Each row gives an event record, a user record, the
 * place where the event is shown and the menu expected there, written as one string. The test
 * signs the user in through StorageService, builds the Event and compares the labels in the order
 * in which they are offered, so moving an entry in the menu breaks these cases too.
 */
import { TestBed } from '@angular/core/testing';
import { Event } from '#core/models/calendar/event';
import { User } from '#core/models/account/user';
import { BusinessService } from '#core/rules/business.service';
import { StorageService } from '#core/storage/storage.service';
import { eventActions } from './event-actions';

/**
 * A user record without a trainer id or permissions. The cases expect it to get Clients, and
 * Reconcile for past events, without any key being granted.
 */
const owner = {};
/**
 * staff('CALENDAR_OWN_RECONCILE') gives trainer 7 with { CALENDAR_OWN_RECONCILE: 1 }, and staff()
 * gives trainer 7 with no permissions. The id equals the trainer_id of the events below, so they
 * are this trainer's own unless a case overrides it.
 */
const staff = (...keys: string[]) => ({
  trainer_id: '7',
  trainer_permissions: Object.fromEntries(keys.map((key) => [key, 1])),
});
const past = { date: '2026-03-01 09:00:00', trainer_id: '7' };
const coming = { ...past, date: '2099-03-01 09:00:00' };
const aClass = { ...coming, is_class: 1, class_max_number: 10 };
const reconciled = { ...past, reconcile_status: 2 };
/**
 * The lock counts only in the calendar. In a list the same record gets the ordinary menu of a
 * class.
 */
const locked = { ...reconciled, is_class: 1, class_max_number: 10, prevent_editing_past_reconciled_bookings: 1 };

/** What the event is, who looks at it and where; the entries, with those that can't be used in brackets. */
const cases: [string, object, object, 'calendar' | 'list', string][] = [
  ['a session', coming, owner, 'calendar', 'Check-in Clients Edit Cancel Remove'],
  ['a class', aClass, owner, 'calendar', 'Check-in Waiting list Clients Edit Cancel Remove'],
  ['a class, in a list', aClass, owner, 'list', 'Check-in Waiting list Clients Edit Cancel Remove'],
  ['an unlimited class', { ...aClass, class_max_number: -1 }, owner, 'list', 'Check-in Clients Edit Cancel Remove'],
  ['a cancelled session', { ...coming, cancelled: 1 }, owner, 'list', 'Check-in Clients Edit Uncancel Remove'],
  ['a past session', past, owner, 'calendar', 'Check-in Reconcile Clients Edit Cancel Remove'],
  ['a past session, in a list', past, owner, 'list', 'Check-in Reconcile Clients Edit Cancel Remove'],
  ['a reconciled one', reconciled, owner, 'calendar', 'Check-in Unreconcile Edit Cancel Remove'],
  ['a reconciled one, in a list', reconciled, owner, 'list', 'Check-in Clients Edit Cancel Remove'],
  ['a locked one', locked, owner, 'calendar', '[Check-in] [Message] [Unreconcile] Edit [Cancel] [Remove]'],
  ['a locked one, in a list', locked, owner, 'list', 'Check-in Waiting list Clients Edit Cancel Remove'],

  ['staff without rights', { ...past, disabled_edition: 1 }, staff(), 'calendar', 'View Check-in'],
  ['staff with own rights', past, staff('CALENDAR_OWN_RECONCILE'), 'calendar', 'Check-in Reconcile Edit Cancel Remove'],
  [
    'staff whose id the event holds as a number',
    { ...past, trainer_id: 7 },
    staff('CALENDAR_OWN_RECONCILE'),
    'calendar',
    'Check-in Reconcile Edit Cancel Remove',
  ],
  [
    "staff with own rights, at another trainer's event",
    { ...past, trainer_id: '8' },
    staff('CALENDAR_OWN_RECONCILE'),
    'calendar',
    'Check-in Edit Cancel Remove',
  ],
  [
    'staff who only reconcile',
    { ...past, disabled_edition: 1, reconcile_only_allowed: 1 },
    staff('CALENDAR_OWN_RECONCILE'),
    'list',
    'View Check-in Reconcile',
  ],
  ['staff who edit all', coming, staff('CALENDAR_ALL_EDIT'), 'list', 'Check-in Clients Edit Cancel Remove'],
];

test.each(cases)('%s', (_, record, user, place, expected) => {
  TestBed.inject(StorageService).setUser(new User(user));
  // The user is stored before BusinessService is asked for, so the service finds this case's user
  // whenever it reads it.
  const entries = eventActions(new Event(record), place === 'calendar', TestBed.inject(BusinessService));
  expect(entries.map(({ label, off }) => (off ? `[${label}]` : label)).join(' ')).toBe(expected);
});
