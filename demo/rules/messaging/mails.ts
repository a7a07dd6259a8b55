import type { Clock } from '../../engine/clock';
import type { Db } from '../../records/db';

/** Mails and SMS are never sent: /demo/mails shows them. `db` holds the records of the business that writes. */
export function sendMail(db: Db, clock: Clock, to: string, subject: string, body: string): void {
  if (to) db.mail_log.add({ kind: 'email', to, subject, body, sent_at: clock.time() });
}

export function sendSms(db: Db, clock: Clock, to: string, body: string): void {
  if (to) db.mail_log.add({ kind: 'sms', to, subject: '', body, sent_at: clock.time() });
}
