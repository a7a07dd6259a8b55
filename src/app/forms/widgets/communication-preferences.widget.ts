import { booleanAttribute, Component, input } from '@angular/core';
import { isSet } from '#core/format/checks';
import { CommunicationPreferences } from '#core/models/clients/client-notifications';
import { live } from '#core/state/live';

/** The notifications that a client can turn on and off, by e-mail and by text message. */
const ROWS = [
  {
    label: 'Booking Notifications & Reminders',
    email: 'email_booking_notifications',
    text: 'sms_booking_notifications',
  },
  { label: 'Payment Reminders', email: 'email_payment_notifications', text: 'sms_payment_notifications' },
  {
    label: 'Package & Membership Notifications',
    email: 'email_packages_memberships_notifications',
    text: 'sms_packages_memberships_notifications',
  },
  {
    label: 'Messages/notices from ',
    email: 'email_marketing_news_promos_notifications',
    text: 'sms_marketing_news_promos_notifications',
  },
] as const;

const NAMES = ROWS.flatMap(({ email, text }) => [email, text]);

/** Everything is wanted until somebody says otherwise. */
export const allPreferences = (): CommunicationPreferences =>
  live(Object.fromEntries(NAMES.map((name) => [name, true])));

/** Every flag has a field, so that it can be ticked; one that stays undefined is not sent. "0" is an opt-out. */
export const preferencesForm = (stored: CommunicationPreferences): CommunicationPreferences =>
  Object.fromEntries(NAMES.map((name) => [name, stored[name] === '0' ? 0 : stored[name]]));

/** Which notifications a client wants, by e-mail and by text. Ticks change the record itself, which must be `live`. */
@Component({
  selector: 'app-communication-preferences',
  template: `
    <table>
      <thead>
        <tr>
          <th scope="col">Email</th>
          <th scope="col">Text</th>
          <th></th>
        </tr>
      </thead>
      <tbody>
        @for (row of ROWS; track row.label) {
          @let label = row.label + ($last ? business() : '');
          <tr>
            @for (name of [row.email, row.text]; track name) {
              <td>
                <label>
                  <input
                    #box
                    type="checkbox"
                    [attr.aria-label]="label + ($first ? ' by email' : ' by text')"
                    [checked]="isOn(preferences()[name])"
                    [disabled]="isLocked()"
                    (change)="preferences()[name] = box.checked"
                  />
                </label>
              </td>
            }
            <th scope="row">{{ label }}</th>
          </tr>
        }
      </tbody>
    </table>
  `,
  styles: `
    table {
      width: 100%;
      border-collapse: collapse;
    }

    thead th {
      padding: var(--space-2) 0;
      color: var(--ink-soft);
      font-size: min(var(--text-s), 18px);
      font-weight: 500;
    }

    tbody tr {
      border-top: 1px solid var(--line);
    }

    td {
      width: 56px;
    }

    label {
      display: grid;
      place-items: center;
      min-height: 52px;
    }

    tbody th {
      padding: var(--space-2) var(--space-4) var(--space-2) var(--space-2);
      font-weight: 400;
      text-align: start;
      overflow-wrap: anywhere;
    }
  `,
})
export class CommunicationPreferencesGrid {
  readonly preferences = input.required<CommunicationPreferences>();
  /** The name at the end of the last row. */
  readonly business = input('');
  readonly isLocked = input(false, { transform: booleanAttribute });

  protected readonly ROWS = ROWS;
  protected readonly isOn = isSet;
}
