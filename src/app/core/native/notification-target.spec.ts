/*
 * Checks which page a push notification opens, by its payload and by whether the user is a client.
 * Each row holds a payload, then the trainer's page and the client's.
 */
import { notificationTarget, PushData } from './notification-target';

// An event id is looked at first, so an event with a chat still opens the event. The text "false"
// has to count as no message.
it.each<[string, PushData | undefined, string | undefined, string | undefined]>([
  ['an event', { event_id: 12 }, '/tabs/dashboard/upcoming', '/tabs/bookings/my-booking'],
  [
    'an event that has a chat',
    { event_id: '12', is_chat: true },
    '/tabs/dashboard/upcoming',
    '/tabs/bookings/my-booking',
  ],
  ['a message', { is_chat: 'true' }, '/chat', '/client-chat'],
  ['a message of the chat service', { talkjs: '{"message":{"id":"m1"}}' }, '/chat', '/client-chat'],
  ['no message', { is_chat: 'false' }, undefined, undefined],
  ['nothing', undefined, undefined, undefined],
])('a notification about %s opens the page of each mode', (_about, data, trainerPage, clientPage) => {
  expect(notificationTarget(data, false)?.page).toBe(trainerPage);
  expect(notificationTarget(data, true)?.page).toBe(clientPage);
});
