import { html } from '#core/format/markup';
import { ClientAreaSettings } from '#core/models/settings/client-area-settings';
import { optionsOf } from '#core/ui/form/choice';
import { Rows } from '#core/ui/settings/rows';
import { choicesOf, inverseOf, kit, numberChoices, switchOf } from './row-kit';
import { orOne, SettingsForm } from './settings-form';

const { caption, heading, inline, number, select, slot, text, toggle } = kit;

type Named = readonly { readonly id: string; readonly name: string }[];

export interface SessionLists {
  readonly locations: Named;
  readonly categories: Named;
}

const restrictBookingPeriods = [
  { id: '-1', name: 'hours' },
  { id: '1', name: 'days' },
  { id: '7', name: 'weeks' },
  { id: '30', name: 'months' },
];

const unitOf = (code: unknown) => restrictBookingPeriods.find(({ id }) => id === String(code || 1))?.name ?? '';

const HORIZONS = {
  classes: [
    'enabledRestrictClientsBookingPeriod',
    'restrict_clients_booking_period_count',
    'restrict_clients_booking_period',
  ],
  sessions: [
    'enabledRestrictSessionsBookingPeriod',
    'restrict_clients_sessions_booking_period_count',
    'restrict_clients_sessions_booking_period',
  ],
} as const;

/** How far into the future clients may book. */
function horizon(kind: keyof typeof HORIZONS) {
  const [name, count, period] = HORIZONS[kind];
  return toggle(switchOf(name), `Restrict clients from booking ${kind} beyond`, {
    changed: (form, isOn) => {
      form[count] = isOn ? form[count] || '1' : '';
      form[period] = isOn ? form[period] || '-1' : '';
    },
    whileOn: [
      inline(
        'Time',
        [
          number(count, `Time ahead for ${kind}`),
          select(period, `Unit ahead for ${kind}`, restrictBookingPeriods),
          'into the future',
        ],
        {
          tooltip: `Example - if set to 2 hours, clients won't be able to book into ${kind} until 2 hours before the start time`,
        },
      ),
    ],
  });
}

export function classRows(loaded: SettingsForm): Rows<SettingsForm> {
  const hasWaitingList = { when: (form: SettingsForm) => !form.disable_waiting_list };
  return [
    heading('Classes'),
    select(
      'signup_class_pay_options',
      'When clients try sign up to a class online:',
      choicesOf(loaded.signup_class_pay_options_array),
    ),
    toggle(
      'display_class_left_spaces',
      'Display how many booking spaces are left when clients view the Class Schedule',
    ),
    toggle(
      'disable_waiting_list',
      html`Disable the <b>Waiting</b> list feature, so clients cannot join a waiting list if a class is full`,
    ),
    toggle(
      'disallow_clients_join_to_waiting_list_without_credits',
      'Do not allow customers to join the waiting list unless they have the credits that are required to book class.',
      hasWaitingList,
    ),
    toggle('hide_queue_info', 'Do not display waiting list queue information to clients.', hasWaitingList),
    toggle('book_multiple_classes', 'Allow Clients to book multiple classes on the same time slots'),
    toggle(
      'enable_cancel_within_cancellation_period',
      'Allow clients to still cancel within the cancellation period, but still charge them for the class, and free up their space for others to book',
    ),
    toggle(
      switchOf('enabledCustomBookClassText'),
      html`Show the following custom text on the <b>Book Class Online</b> footer when clients book`,
      {
        changed: (form, isOn) => isOn || (form.custom_book_class_text = ''),
        whileOn: [
          text('custom_book_class_text', 'Custom text', { lines: 3, placeholder: 'Enter custom book class text' }),
        ],
      },
    ),
    toggle('hide_schedule_rate', 'Hide the rate/cost from the Class Schedule'),
    toggle(
      switchOf('enableRestrictBookingBeforeHours'),
      (form) =>
        `Restrict clients booking within ${form.restrict_booking_before_hours || ''} ${unitOf(form.restrict_booking_before_hours_period)} of the class start time`,
      {
        changed: (form, isOn) =>
          (form.restrict_booking_before_hours = isOn ? orOne(form.restrict_booking_before_hours) : ''),
        whileOn: [
          inline('Time', [
            number('restrict_booking_before_hours', 'Time before a class'),
            select('restrict_booking_before_hours_period', 'Unit before a class', restrictBookingPeriods),
          ]),
        ],
      },
    ),
    horizon('classes'),
    toggle(
      switchOf('enableRestrictClassesBookingPerDay'),
      (form) => `Restrict clients to only ${orOne(form.restrict_class_bookings_per_day)} class bookings per day`,
      {
        changed: (form, isOn) =>
          (form.restrict_class_bookings_per_day = isOn ? orOne(form.restrict_class_bookings_per_day) : null),
        whileOn: [number('restrict_class_bookings_per_day', 'Class bookings per day')],
      },
    ),
  ];
}

export function sessionRows(loaded: SettingsForm, { categories, locations }: SessionLists): Rows<SettingsForm> {
  const withoutTemplates = { when: (form: SettingsForm) => !form.allow_clients_book_only_my_session_templates };
  const increments = numberChoices(ClientAreaSettings.TIMESLOTS_INCREMENT, loaded.timeslots_increment);
  return [
    heading('Sessions'),
    caption('Sessions can be booked:'),
    toggle('allow_clients_book_without_approval', 'without my approval', {
      whileOn: [
        select(
          'signup_session_pay_options',
          'When clients try sign up to a session online:',
          choicesOf(loaded.signup_session_pay_options_array),
        ),
        toggle(
          'allow_clients_cancel_without_approval',
          html`Allow clients to cancel their own existing booked in <b>Sessions</b> immediately, without my approval`,
          {
            off: (form) => form.disable_session_request,
            whileOn: [
              number('session_cancellation_policy', 'Session Cancellation Policy (optional) before session starts', {
                unit: 'hours',
              }),
            ],
          },
        ),
      ],
    }),
    toggle(inverseOf('allow_clients_book_without_approval'), 'with my approval only (session request)'),

    slot('templates'),
    toggle(
      'use_client_default_session_cost',
      "Override the amount to use the client's default session cost instead (if set)",
      {
        when: (form) => form.allow_clients_book_only_my_session_templates,
      },
    ),
    number('hourly_session_rate', 'Hourly Session Rate (optional):', { ...withoutTemplates, decimal: true }),
    number('session_default_minutes', 'Default session duration (optional):', { ...withoutTemplates, unit: 'minutes' }),
    select('default_category_id', 'Session Category', optionsOf(categories), withoutTemplates),
    select('default_location_id', 'Default Location', optionsOf(locations), withoutTemplates),
    toggle('allow_clients_choose_location', 'Allow clients to choose a location', withoutTemplates),

    toggle(
      'client_allow_blocked_requests',
      'Allow clients to request/book sessions on timeslots which are already occupied',
      {
        whileOn: [
          toggle(
            switchOf('enableClientAllowBlockedRequestsMaxCount'),
            (form) =>
              `Restrict the number of occupied timeslot bookings to a maximum of ${form.client_allow_blocked_requests_max_count ?? ''} per timeslot`,
            {
              changed: (form, isOn) => isOn || (form.client_allow_blocked_requests_max_count = null),
              whileOn: [
                number('client_allow_blocked_requests_max_count', 'Set occupied', {
                  tooltip: "Applies to 'Sessions' only and is on a 'per trainer' basis",
                }),
              ],
            },
          ),
        ],
      },
    ),
    toggle(
      'clientpay_onceoff_allowed',
      'For one-off purchases (e.g Packages, Products, Online Bookings), only allow the Paypal payment method',
      {
        when: (form) => form.has_two_payment_method,
      },
    ),
    inline('Display timeslots in', [
      select('timeslots_increment', 'Minutes between timeslots', increments),
      'minute increments',
    ]),
    toggle(
      switchOf('enableRestrictSessionsBookingBeforeHours'),
      (form) =>
        `Restrict clients booking within ${form.restrict_sessions_booking_before_hours || ''} hours of the session start time`,
      {
        changed: (form, isOn) =>
          (form.restrict_sessions_booking_before_hours = isOn ? form.restrict_sessions_booking_before_hours || 1 : 0),
        whileOn: [number('restrict_sessions_booking_before_hours', 'Set time', { unit: 'hours' })],
      },
    ),
    horizon('sessions'),
    toggle('hide_session_cost', 'Hide the price on Session events'),
  ];
}
