/*
 * Describes the e-mail tab of the notification settings as a flat list of headings and rows, which
 * other code groups into cards and draws. Nothing is stored here: rows name fields of the form,
 * and conditions and values are functions that receive the current form. The payment gateway
 * decides at build time which rows are disabled or left out, and the staff list feeds the
 * recipient links. Small helpers join a notice with its recipients, relying on the rule that the
 * ids of a notice sit in the field named after it plus `_trainer_ids`.
 */
import { isTrainer, Trainer } from '#core/models/account/trainer';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { NotificationSettings } from '#core/models/settings/notification-settings';
import { Label, Rows, rowsFor } from '#core/ui/settings/rows';
import { RecipientNotice } from '#core/data/notification-keys';
import { bookingReminder, DAYS, paymentReminder, quoting } from './shared-rows';

type Form = NotificationSettings;

export interface EmailContext {
  readonly gateway: string;
  /** The active staff. */
  readonly trainers: readonly Trainer[];
  /**
   * `field` names the form field that holds the ids for one notice, so a single picker can serve
   * all the recipient links.
   */
  readonly openTrainerSelection: (trainers: readonly Trainer[], field: `${RecipientNotice}_trainer_ids`) => unknown;
}

/**
 * Fixes the form type once, so the rows below need no type argument of their own.
 */
const { heading, link, number, select, toggle } = rowsFor<Form>();
const { EZIDEBIT, GOCARDLESS, STRIPE, STRIPE_GOCARDLESS } = PaymentGateway;

/**
 * An extra choice with the id '-1' in place of a real staff id. It is offered only in the booking
 * rows, through `ofBooking`.
 */
const ASSIGNED_TRAINER = new Trainer({ id: '-1', first_name: "The 'Assigned Trainer'" });
/**
 * The index starts at 0 and the ids at 1: index 0 gives id 1 with '1 day', and index 364 gives id
 * 365 with '365 days'.
 */
const DAYS_OF_YEAR = Array.from({ length: 365 }, (_, index) => ({
  id: index + 1,
  name: index ? `${index + 1} days` : '1 day',
}));
/**
 * Shown as the tooltip of the payment reminder rows when the gateway is none of the supported
 * ones.
 */
const NEEDS_GATEWAY =
  'This payment reminder notification is only available when you have either Stripe/GoCardless/Ezidebit payment integrations enabled';

/** An empty list means all trainers. The picker offers only the staff who are trainers. */
export function trainerSelectedTitle(trainers: readonly Trainer[], ids: readonly string[]): string {
  const offered = trainers.filter(isTrainer);
  // The length check matters because `every` is true for an empty list: with nobody on offer and
  // ids ['9'], the title is '1 trainer selected' and not 'All trainers selected'. Ids are compared
  // as text, since the form holds them as strings.
  const isAll = !ids.length || (offered.length > 0 && offered.every(({ id }) => ids.includes(String(id))));
  // Counts the stored ids, not the matches: with trainers 3 and 4 on offer, ['4'] reads '1 trainer
  // selected' and ['3', '4'] reads 'All trainers selected'.
  return isAll ? 'All trainers selected' : `${ids.length} ${ids.length > 1 ? 'trainers' : 'trainer'} selected`;
}

/**
 * Pairs a checkbox with the number of days it governs. For 'email_packages_out' the fields are
 * `email_packages_out_expiry_date_checkbox` and `email_packages_out_expiry_date`, the same names
 * that `getSettingFormat` fills, so a change of the pattern has to be made in both places.
 */
const expiry = (notice: 'email_packages_out' | 'email_packages_out_to_client') =>
  toggle(`${notice}_expiry_date_checkbox`, 'If package has expiry date, email before package end date', {
    whileOn: [select(`${notice}_expiry_date`, 'Set time', DAYS)],
  });

/**
 * Gateway and staff are read once per call, so the rows must be built again when either changes.
 * What depends on the form stays in functions and follows it without a rebuild.
 */
export function emailRows({ gateway, trainers, openTrainerSelection }: EmailContext): Rows<Form> {
  // The combined Stripe and GoCardless gateway counts as Stripe here, which is why the next line
  // has to look for only the two others.
  const isStripe = [STRIPE, STRIPE_GOCARDLESS].some((each) => each === gateway);
  // Payment reminders need one of the four gateways: 'gocardless' is not Stripe but still allows
  // them, while an empty gateway disables them.
  const isDisablePaymentReminders = !isStripe && ![EZIDEBIT, GOCARDLESS].some((each) => each === gateway);
  // `off` keeps the row in its card but marks it as disabled, so users of another gateway still
  // see that the option exists.
  const stripeOnly = { off: () => !isStripe };

  // Builds the link to the recipients of one notice. It is there only while the notice itself is
  // on, and its text is worked out from the ids in the form, so it follows a new selection.
  const recipients = (notice: RecipientNotice, staff = trainers) => {
    // `as const` keeps the exact field name in the type. Without it the name would widen to a
    // plain string, which `openTrainerSelection` does not accept.
    const field = `${notice}_trainer_ids` as const;
    return link('Trainers', () => openTrainerSelection(staff, field), {
      when: (form) => form[notice],
      value: (form) => trainerSelectedTitle(staff, form[field]),
    });
  };
  // The usual shape of a staff notice: a toggle that reveals its recipients while it is on.
  // Notices that also need a number or a time spell out their `whileOn` list below instead.
  const toStaff = (notice: RecipientNotice, label: Label<Form>, staff = trainers) =>
    toggle(notice, label, { whileOn: [recipients(notice, staff)] });
  // Puts the assigned trainer ahead of the real staff. The spread creates a new list, so
  // `trainers` stays unchanged for the other rows. The same list reaches both the picker and the
  // title, which keeps the two consistent.
  const ofBooking = (notice: RecipientNotice, label: string) => toStaff(notice, label, [ASSIGNED_TRAINER, ...trainers]);

  // The order here is the order of the rows, and a heading belongs to what follows it. The two
  // reminder helpers return several rows each and are therefore spread into the list. The payment
  // reminders get an empty options object when the gateway supports them, and otherwise are
  // switched off with an explanation.
  return [
    heading('Upcoming Reminders'),
    ...bookingReminder('email'),
    ...paymentReminder('email', isDisablePaymentReminders ? { off: () => true, tooltip: NEEDS_GATEWAY } : {}),

    heading('Services Notifications'),
    toStaff('email_when_buying_from_store', 'Email these recipients when a client purchases from your Store'),
    toggle(
      'email_packages_out',
      quoting("Email these recipients when a client's Package has", 'email_packages_out_value', 'credits remaining'),
      {
        whileOn: [
          number('email_packages_out_value', 'Set credits'),
          recipients('email_packages_out'),
          expiry('email_packages_out'),
        ],
      },
    ),
    toStaff('email_packages_finished', "Email these recipients when a client's Package has finished"),
    toggle(
      'email_memberships_out',
      quoting(
        "Email these recipients when a client's Membership has",
        'email_memberships_out_value',
        'periods remaining',
      ),
      {
        whileOn: [number('email_memberships_out_value', 'Set periods'), recipients('email_memberships_out')],
      },
    ),
    toStaff('email_memberships_finished', "Email these recipients when a client's Membership has finished"),
    toggle(
      'email_packages_out_to_client',
      quoting(
        'Email the client directly when their Package has',
        'email_packages_out_to_client_value',
        'credits remaining',
      ),
      {
        whileOn: [number('email_packages_out_to_client_value', 'Set credits'), expiry('email_packages_out_to_client')],
      },
    ),
    toggle('email_packages_finished_to_client', 'Email the client directly when their Package has finished'),
    toggle(
      'email_memberships_out_to_client',
      quoting(
        'Email the client directly when their Membership has',
        'email_memberships_out_to_client_value',
        'periods remaining',
      ),
      {
        whileOn: [number('email_memberships_out_to_client_value', 'Set periods')],
      },
    ),
    toggle('email_memberships_finished_to_client', 'Email the client directly when their Membership has finished'),

    heading('Online bookings notifications'),
    ofBooking('email_book_cancel_pts_notify', 'Email these recipients when a client books a class online'),
    ofBooking('email_only_cancel_pts_notify', 'Email these recipients when a client cancels a class online'),
    toggle('email_book_cancel_client_notify', 'Email the client when they book/cancel a class online'),
    ofBooking('email_book_cancel_session_pts_notify', 'Email these recipients when a client books a session online'),
    ofBooking('email_only_cancel_session_pts_notify', 'Email these recipients when a client cancels a session online'),
    toggle('email_book_cancel_session_client_notify', 'Email the client when they book/cancel a session online'),
    ofBooking(
      'email_pts_waiting_list_notify',
      "Email these recipients when a client books onto a class 'waiting list'",
    ),
    ofBooking(
      'email_only_cancel_pts_waiting_list_notify',
      "Email these recipients when a client cancels onto a class 'waiting list'",
    ),
    toggle('email_clients_waiting_list_notify', "Email the client when they book/cancel a class 'waiting list'"),
    toggle(
      'email_clients_move_from_waiting_list',
      "Email the client when they move from a class 'waiting list' into an accepted slot",
    ),
    toggle(
      'email_clients_use_owner_name_as_sender',
      'For all booking related emails sent to the client, always use the account owner as the sender name, instead of the assigned trainer',
    ),

    heading('Other notifications'),
    toggle(
      'email_receipt_when_recurring_payment',
      'Automatically email clients a receipt for each successful payment of a recurring payment schedule',
    ),
    toggle('email_include_clients_email', "Display/include the client's email address inside the email notifications"),
    toggle('email_include_clients_number', "Display/include the client's mobile number inside the email notifications"),
    toggle(
      'email_client_stripe_failed_charge',
      'Automatically email notify my clients if their recurring payment fails (Stripe only)',
      stripeOnly,
    ),
    toggle(
      'email_trainer_when_records_workout',
      'When a client records a workout, notify their assigned trainer by email',
      stripeOnly,
    ),
    toggle(
      'email_pts_notification_client_inactive',
      quoting(
        "Notify these recipients when an 'active status' client hasn't had any bookings for at least the last",
        'email_pts_notification_client_inactive_days',
        'days (and also has no future bookings)',
      ),
      {
        whileOn: [
          select('email_pts_notification_client_inactive_days', 'Set time', DAYS_OF_YEAR),
          recipients('email_pts_notification_client_inactive'),
        ],
      },
    ),
    toggle(
      'email_pts_notification_failed_reccurring_payment',
      "Email these recipients when a client's recurring payment fails (Stripe only)",
      { when: () => isStripe },
    ),
    recipients('email_pts_notification_failed_reccurring_payment'),
    toStaff(
      'email_pts_notification_failed_auto_renewed_payment',
      "Email these recipients when a client's payment for their package auto-renewal fails",
    ),
  ];
}
