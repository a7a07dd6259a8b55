/*
 * Lists, records and deletes the check-ins of clients. A check-in begins with a scanned code that
 * is matched to a client, and the same request with the id of a known record only changes that
 * record's date. The list names who did each check-in.
 */
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { anyClient, Refusal, Room, trainer } from '../engine/action';
import { fullName } from '../rules/accounts/people';
import { escape, int, text } from '../rules/texts';

export const checkIn: Room = {
  get: {
    [KioskSettings.GET_KIOSK_RECORD_REQUEST]: trainer('CLIENTS', ({ db, body, clientFor }) =>
      db.kiosk_records
        .where({ client_id: clientFor(body.client_id).id })
        .sort((a, b) => b.date.localeCompare(a.date) || Number(b.id) - Number(a.id))
        .slice(int(body.offset), int(body.offset) + (int(body.limit) || 10))
        .map(({ id, client_id, date, method, trainer_id }) => {
          // `trainer_id` is filled even when clients check themselves in, so the method decides
          // first. A trainer who is no longer found also reads as 'client'. The name is escaped
          // because it is put into markup.
          const member = db.trainers.get(trainer_id);
          const by = method === 'CLIENT' || !member ? 'client' : `<b>${escape(fullName(member))}</b>`;
          return { id, client_id, date, method, method_str: `Checked in by ${by}` };
        }),
    ),
  },

  set: {
    /** The kiosk sends what it has read from the client's code: an id, or a code of the client's own. */
    [KioskSettings.SET_KIOSK_RECORD_REQUEST]: anyClient(
      trainer(({ db, body, business, user }) => {
        const code = text(body.client_id);
        // Without `!!code` an empty scan would match the first client whose `custom_qr_code` is
        // empty.
        const client = db.clients.find(({ id, custom_qr_code }) => !!code && [id, custom_qr_code].includes(code));
        if (!client) throw new Refusal('No client has this code');
        const method = body.method === 'CLIENT' ? 'CLIENT' : 'TRAINER';
        // The allowed statuses bind only clients who check themselves in; a trainer may check in a
        // client of any status.
        if (method === 'CLIENT' && !business.kiosk_settings.client_statuses.includes(client.status)) {
          throw new Refusal('This account cannot check in. Please ask at the desk.');
        }
        const date = text(body.date);
        const known = db.kiosk_records.get(body.id);
        // Must precede the new date, or a record id sent with another client's code would alter
        // that client's visit. A known record keeps its method and trainer.
        if (known && known.client_id !== client.id) throw new Refusal('This record belongs to another client');
        if (known) known.date = date;
        const { id } = known ?? db.kiosk_records.add({ client_id: client.id, date, method, trainer_id: user.id });
        return { success: 1, id, client_id: client.id };
      }),
      'client_id',
    ),
  },

  delete: {
    [KioskSettings.DELETE_KIOSK_RECORD_REQUEST]: trainer('CLIENTS', ({ db, body }) => {
      const record = db.kiosk_records.get(body.delete_id);
      if (!record) throw new Refusal('This record no longer exists');
      db.kiosk_records.remove({ id: record.id });
    }),
  },
};
