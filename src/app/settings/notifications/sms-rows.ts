import { NotificationSettings } from '#core/models/settings/notification-settings';
import { rowsFor } from '#core/ui/settings/rows';
import { isWindowInvalid, WINDOW_MESSAGE } from './notification-record';
import { bookingReminder, DAYS, paymentReminder, quoting } from './shared-rows';

const { caption, heading, inline, number, oneOf, select, time, toggle } = rowsFor<NotificationSettings>();

/** With a least number, an empty field would show it, although nothing is sent. */
const BOUNDS = { max: 9999 };

export const SMS_ROWS = [
  heading('Upcoming Reminders'),
  ...bookingReminder('sms'),
  toggle(
    'sms_notify_waiting_list_come_off',
    'SMS Text clients when they come off a class waiting list and become booked in',
  ),
  ...paymentReminder('sms'),

  heading('Service Notifications'),
  toggle(
    'sms_packages_out_to_client',
    quoting('SMS the client directly when their Package has', 'sms_packages_out_to_client_value', 'credits remaining'),
    {
      whileOn: [
        number('sms_packages_out_to_client_value', 'Set credits', BOUNDS),
        toggle(
          'sms_packages_out_to_client_expiry_date_checkbox',
          quoting(
            'If package has expiry date, SMS',
            'sms_packages_out_to_client_expiry_date',
            'before package end date',
          ),
          {
            whileOn: [select('sms_packages_out_to_client_expiry_date', 'Set time', DAYS)],
          },
        ),
      ],
    },
  ),
  toggle('sms_packages_finished_to_client', 'SMS the client directly when their Package has finished'),
  toggle(
    'sms_memberships_out_to_client',
    quoting(
      'SMS the client directly when their Membership has',
      'sms_memberships_out_to_client_value',
      'periods remaining',
    ),
    {
      whileOn: [number('sms_memberships_out_to_client_value', 'Set periods', BOUNDS)],
    },
  ),
  toggle('sms_memberships_finished_to_client', 'SMS the client directly when their Membership has finished'),

  heading('Other Notifications'),
  toggle('sms_client_stripe_failed_charge', 'SMS the client if their recurring payment fails (Stripe only)'),

  heading('Other Settings'),
  caption('Only allow SMS Text reminders to be sent during this time window'),
  oneOf('restrict_radio', NotificationSettings.RESTRICT_RADIO_DEFAULT, '08:00 am to 09:00 pm'),
  oneOf(
    'restrict_radio',
    NotificationSettings.RESTRICT_RADIO_TIME,
    'Set your own allowed time window for SMS Text messages',
    {
      whileOn: [
        inline('Between', [time('sms_time_restrict_from', 'From'), 'to', time('sms_time_restrict_to', 'Until')], {
          error: (form) => isWindowInvalid(form) && WINDOW_MESSAGE,
        }),
      ],
    },
  ),
];
