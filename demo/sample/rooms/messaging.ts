/*
 * Fills the conversations between mara and her clients: messages, emails and texts, a session
 * request, and chats. add stores a message at a time chosen by written, while line builds the
 * entries of a chat, which is stored as one record. It also sets one client's reminder hours and
 * turns marketing off for another. The request and that last client are returned for the caller's
 * use.
 */
import { storeFile } from '../../engine/files';
import type { MessageRecord } from '../../records/messaging';
import type { ClientRecord } from '../../records/people';
import type { BaseSample } from '../base';
import { picture } from '../files';

const RECEIVED = [
  'Could we start half an hour later next week?',
  'Thanks for today, my legs can feel it!',
  'Is there a class on the public holiday?',
  'I left my water bottle in the studio.',
  'Can I bring my sister on Saturday?',
  'My knee is much better. I will be back on Monday.',
  'Which shoes would you take for the track?',
  'Ran my first ten kilometres today!',
  'Could you send me the stretches from last time?',
  'Running ten minutes late, sorry.',
  'Do you still have room in the early class?',
];
const SENT = [
  ['Well done', 'Three sessions in one week, well done. Rest tomorrow.'],
  ['Opening hours', 'The studio opens at 6 from Monday.'],
  ['See you on Saturday?', 'Saturday Strength has two places left. Would you like one?'],
  ['Your stretches', 'Hips and hamstrings, two minutes each side, every evening.'],
  ['Your next goal', 'You have reached what we wrote down in spring. What comes next?'],
  ['We missed you', 'Is everything all right? Tell me when you would like to start again.'],
  ['New bikes', 'The bike room has six new bikes. Come and try one.'],
] as const;

export function addMessagingSample({ db, clock, staff: { mara }, clients: { dana, eli, gina, others } }: BaseSample) {
  /** Nobody writes at night. */
  const written = (hoursAgo: number) => {
    const at = (hours: number) => clock.time({ hours: -hours, minutes: -(hoursAgo * 7) % 50 });
    // Compares the time of day as text, which relies on it starting at position 11. '06:59' sorts
    // before '07' and '07:00' does not. An earlier time moves back twelve hours, so 03:20 becomes
    // 15:20 on the day before; the minutes stay, as they depend on hoursAgo.
    return at(hoursAgo).slice(11) < '07' ? at(hoursAgo + 12) : at(hoursAgo);
  };
  // The defaults describe a message from the client that has been read. message is spread last, so
  // from, kind or even the time can be replaced.
  const add = ({ id }: ClientRecord, hoursAgo: number, message: Partial<MessageRecord> & { body: string }) =>
    db.messages.add({
      kind: 'message',
      from: 'client',
      trainer_id: mara.id,
      client_id: id,
      subject: '',
      time: written(hoursAgo),
      is_read: 1,
      sending_status: '',
      hidden_from_trainer: 0,
      hidden_from_client: 0,
      ...message,
    });

  add(dana, 1, {
    subject: 'My new profile picture',
    body: 'Is this one all right for the members wall?',
    is_read: 0,
    attachment: { name: 'portrait.png', address: storeFile(db, 'portrait.png', picture('posture')) },
  });
  add(dana, 30, {
    from: 'trainer',
    kind: 'email',
    subject: 'Your plan for the half marathon',
    body: '<p>Hello Dana,</p><p>three things for this week:</p><ul><li><b>Two easy runs</b></li><li>One long run</li><li>Sleep</li></ul>',
    is_html: 1,
  });
  // Thirty clients each receive and send one message. The eleven received texts and seven sent
  // ones repeat at different rates, so the pairs vary.
  others.slice(10, 40).forEach((client, index) => {
    const isSms = index % 4 === 3;
    // The two most recent of these stay unread. Before any shift out of the night, the first
    // client wrote 3 hours ago and was answered 2 hours ago; from index 1 on, at 20 against 21
    // hours, the client's message is the later one.
    add(client, 3 + index * 17, {
      kind: isSms ? 'sms' : 'message',
      body: RECEIVED[index % RECEIVED.length]!,
      is_read: index < 2 ? 0 : 1,
    });
    const [subject, body] = SENT[index % SENT.length]!;
    // A text leaves out the subject, which then stays empty; only the emails carry one.
    add(client, 2 + index * 19, {
      from: 'trainer',
      body,
      ...(isSms ? { kind: 'sms', sending_status: 'queued' } : { kind: 'email', subject }),
    });
  });

  const [requester, description] = [others[20]!, 'Could we work on my squat?'];
  // The message is added while the fields of the request are being put together, so its id exists
  // by the time the request is stored with it.
  const openRequest = db.session_requests.add({
    client_id: requester.id,
    trainer_id: mara.id,
    session_type_id: '',
    location_id: db.locations.find({ name: 'Roof garden' })!.id,
    date: `${clock.day(16)} 10:00:00`,
    duration: 45,
    description,
    status: '',
    message_id: add(requester, 2, { subject: 'Session request', body: description, is_read: 0 }).id,
  });

  // Takes the time as it is, without the shift that written makes, so a chat line can fall at
  // night.
  const line = (sender: { id: string }, hoursAgo: number, text: string) => ({
    sender_id: sender.id,
    text,
    time: clock.time({ hours: -hoursAgo }),
    is_read: 1 as const,
  });
  db.chats.add({
    user_ids: [mara.id, dana.id],
    custom: {},
    messages: [line(dana, 26, 'Ran 12 km today, and the knee held.'), line(mara, 25, 'Great! Take it easy tomorrow.')],
  });
  db.chats.add({ user_ids: [mara.id, eli.id], custom: {}, messages: [line(mara, 20, 'Welcome to the studio, Eli!')] });
  // 900 hours is 37 and a half days. The archived mark is the text 'true', not a boolean.
  db.chats.add({
    user_ids: [mara.id, gina.id],
    custom: { archived: 'true' },
    messages: [line(gina, 900, 'Tom has taken over, thank you!')],
  });
  db.client_reminders.add({ client_id: dana.id, hours: { sms_client_reminder_before_hours: '3' } });

  // Index 9 lies just before the slice used above, so this client gets none of those messages.
  const unsubscribed = others[9]!;
  // Assigns a new object instead of changing the old one, so another record holding the same
  // preferences would not change with it.
  unsubscribed.communication_preferences = {
    ...unsubscribed.communication_preferences,
    email_marketing_news_promos_notifications: 0,
    sms_marketing_news_promos_notifications: 0,
  };
  return { unsubscribed, openRequest };
}
