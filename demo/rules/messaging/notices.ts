/*
 * Bookings and other events are put into words here and passed on as mail, SMS or a message in the
 * app. Mails and SMS go through the log functions, while tellTrainer adds a row to the mailbox.
 * What is sent depends on the client's preferences, on the trainer's ticks or on the SMS balance,
 * and a notice that can't go out is skipped without an error.
 */
import { format } from 'date-fns';
import type { Body } from '../../engine/action';
import type { Clock } from '../../engine/clock';
import type { EventRecord } from '../../records/calendar';
import type { Db } from '../../records/db';
import type { MessageRecord } from '../../records/messaging';
import type { ClientRecord } from '../../records/people';
import { fromText } from '../dates';
import { sendMail, sendSms } from './mails';
import { flag, idsFrom } from '../texts';

/** "Morning Flow on 3 Mar 2026, 7:00 AM" */
export function eventTitle({ is_class, description, date }: EventRecord): string {
  return `${is_class ? description : 'Your session'} on ${format(fromText(date), 'd MMM yyyy, h:mm a')}`;
}

/** A notification by the service itself, which the client may have switched off. */
export function tellClient(db: Db, clock: Clock, client: ClientRecord, subject: string, event: EventRecord): void {
  if (!client.communication_preferences.email_booking_notifications) return;
  sendMail(db, clock, client.email, subject, `Hello ${client.first}, ${eventTitle(event)}: ${subject.toLowerCase()}.`);
}

/** Tells the clients whom a trainer has ticked that they are booked. An SMS costs one credit. */
export function notifyBooked(db: Db, clock: Clock, event: EventRecord, body: Body): void {
  // An unticked channel gets an empty list, so ids sent along with it have no effect.
  const mailTo = flag(body.notify_clients) ? idsFrom(body.notify_clients_ids) : [];
  const smsTo = flag(body.notify_clients_sms) ? idsFrom(body.notify_sms_clients_ids) : [];
  const text = (client: ClientRecord) => `Hello ${client.first}, you are booked: ${eventTitle(event)}.`;
  // The loop runs over current bookings, so a ticked client who isn't booked or has left hears
  // nothing.
  for (const booking of db.event_clients.where({ event_id: event.id, has_left: 0 })) {
    const client = db.clients.get(booking.client_id);
    if (!client) continue;
    if (mailTo.includes(client.id) && client.email) {
      sendMail(db, clock, client.email, 'Your booking', text(client));
      booking.client_sent_book_email = clock.time();
    }
    const business = db.businesses.get(event.business_id)!;
    const phone = client.phone1 || client.phone2;
    // The balance is checked again for each client. With 2 credits and 3 ticked clients, the first
    // two get an SMS and the third is passed over, though mails still go out.
    if (smsTo.includes(client.id) && phone && business.sms_balance > 0) {
      sendSms(db, clock, phone, text(client));
      business.sms_balance--;
    }
  }
}

/** A message in the app, left by something that the client does. */
export function tellTrainer(
  db: Db,
  clock: Clock,
  { id: client_id }: ClientRecord,
  trainer_id: string,
  subject: string,
  body: string,
): MessageRecord {
  // The new row is returned so that a caller can add to it, as writeToTrainer does with is_html
  // and request_id.
  return db.messages.add({
    kind: 'message',
    from: 'client',
    trainer_id,
    client_id,
    subject,
    body,
    time: clock.time(),
    is_read: 0,
    sending_status: '',
    hidden_from_trainer: 0,
    hidden_from_client: 0,
  });
}
