import { html, Text } from '#core/format/markup';
import { TermsPlace } from '#core/models/services/terms-place';
import { plainOptions } from '#core/ui/form/choice';
import { Rows } from '#core/ui/settings/rows';
import { classRows, SessionLists, sessionRows } from './booking-rows';
import { choicesOf, inverseOf, kit, switchOf } from './row-kit';
import { redirectNames, SettingsForm, termsPlaces, URL_START } from './settings-form';
import { startRuleRow } from './start-rule-row';

const { heading, link, note, rich, select, slot, text, toggle } = kit;

const HOME_PAGE_HINT =
  "If selected, these will only hide from your Client Area homepage where the client hasn't logged in yet";

const WEB_SITE = [
  heading('Client Area Website', {
    tooltip: 'This is your unique website address where your clients can access the Client Area',
  }),
  slot('address'),
  toggle(switchOf('hasWebsiteCustomUrl'), 'Already have my own website', {
    tooltip: 'Your own website address will be displayed throughout korvane e.g in email notifications sent to clients',
    changed: (form, isOn) => (form.website_custom_url = isOn ? form.website_custom_url || URL_START : null),
    whileOn: [text('website_custom_url', 'Already have my own website', { type: 'url' })],
  }),

  heading('Available Features'),
  toggle('enable_session_booking', html`Allow online <b>Session bookings</b>`),
  toggle('enable_class_booking', html`Allow online <b>Class bookings</b>`),
  toggle('mywebsite_show_clients_store', html`Allow online <b>Store purchases</b>`),

  heading('Client Homepage Area', { tooltip: ({ siteurl }) => (siteurl ? `${HOME_PAGE_HINT} ${siteurl}` : '') }),
  toggle('hide_homepage_session_booking', html`Hide the <b>Session bookings</b> button`, {
    off: (form) => !form.enable_session_booking,
  }),
  toggle('hide_homepage_class_booking', html`Hide the <b>Class bookings</b> button`, {
    off: (form) => !form.enable_class_booking,
  }),
  toggle('hide_homepage_store', html`Hide the <b>Store</b> button`, {
    off: (form) => !form.mywebsite_show_clients_store,
  }),

  heading('Client Logged In Area', { tooltip: 'These only apply for when the client has logged in' }),
  toggle('hide_calendar', html`Hide <b>My Bookings</b>`),
  toggle('hide_sessions', html`Hide <b>Session Booking</b>`),
  toggle('hide_classes', html`Hide <b>Class Booking</b>`),
  toggle('hide_workout', html`Hide <b>Workout</b>`),
  toggle('hide_nutrition', html`Hide <b>Nutrition</b>`),
  toggle('hide_assessments', html`Hide <b>Assessments</b>`),
  toggle('hide_payments', html`Hide <b>Finances</b>`, {
    changed: (form, isOn) => (form.hide_charges_payments ||= isOn),
  }),
  toggle('hide_charges_payments', 'Hide total of charges & payments', { off: (form) => form.hide_payments }),
  toggle('hide_package_membership_cards', 'Hide assigned Packages & Memberships from the dashboard'),
  toggle('hide_shared', html`Hide <b>Shared Items</b>`),
  toggle('hide_store', html`Hide <b>Store</b>`),
];

function signUpRows(loaded: SettingsForm): Rows<SettingsForm> {
  const pages = plainOptions(redirectNames(loaded));
  return [
    heading('Sign Up and Login Settings'),
    select('redirect_after_signup', 'After a client signs up, take them to this page first:', pages),
    select('redirect_after_login', 'When a client logs in, take them to this page first:', pages),
    toggle('disallow_clients_signup', html`Disallow new clients to <b>Sign Up</b> through the Client Area`),
    toggle(
      'clients_reactivate',
      html`Allow clients with an <b>Inactive</b> status to reactivate their account when they attempt to log back in`,
    ),
  ];
}

const otherRows = (loaded: SettingsForm, openStoreOrder: () => unknown): Rows<SettingsForm> => [
  heading('Other'),
  toggle('hide_online_store_purchases', "Hide/disallow online Store purchases for 'Lead' clients"),
  startRuleRow(loaded),
  toggle('disallow_clients_custom_pay', 'Disallow clients from paying custom amounts online'),
  toggle('allow_editing_clients_assessments', "Allow clients to create and edit 'Assessments'"),
  text('client_area_homepage_text', 'Display the following custom text on the Client Area Website', { lines: 3 }),
  toggle('disallow_clients_adding_family_members', 'Disallow clients from adding family members to their account'),
  toggle(
    'restrict_edit_my_profile',
    "Restrict clients from being able to update their 'My Profile' details (read-only)",
  ),
  toggle(
    'restrict_edit_personal_info',
    "Restrict clients from being able to update their 'Personal Info' details (read-only)",
  ),
  toggle(
    'restrict_edit_pay_method',
    "Restrict clients from being able to update their 'Payment Method' details (read-only)",
  ),

  heading('Finances'),
  toggle(
    'make_payment_and_charge_notes_mandatory',
    "Make the 'Payment notes' and 'Charge notes' text fields mandatory to fill in when recording a transaction.",
  ),

  heading('Store'),
  link("Set the sorting display order for the Store's items", openStoreOrder),

  heading('Email Notifications'),
  toggle(
    'client_self_signup_send_email',
    html`If a new client signs up through Client Area, automatically send them the <b>Client Signup</b> email`,
  ),
  toggle(
    'send_receipt_after_online_payments',
    'Automatically send email payment receipts to clients who pay online or make an online store purchase',
  ),
  select(
    'client_submits_session_request',
    'When a client submits a Session Request, send email notification to',
    choicesOf(loaded.client_submits_session_request_array),
  ),
];

const PLACES = Object.values(TermsPlace);

const termsAt = (place: TermsPlace, label: Text) =>
  toggle(
    {
      get: (form) => termsPlaces(form).includes(place),
      set: (form, isOn) => {
        const places = PLACES.filter((each) => (each === place ? isOn : termsPlaces(form).includes(each)));
        form.terms_conditions_options = JSON.stringify(places);
      },
    },
    label,
  );

const TERMS = [
  heading('Terms & Conditions'),
  toggle(
    {
      get: (form) => !!form.terms_conditions_options,
      set: (form, isOn) => (form.terms_conditions_options = isOn ? JSON.stringify(PLACES) : null),
    },
    html`Enable custom <b>Terms & Conditions</b> that client must accept`,
    {
      whileOn: [
        termsAt(TermsPlace.CLIENT_SIGNUP, html`Display on the <b>Client Signup</b> form`),
        termsAt(TermsPlace.PURCHASING_PACKAGE, html`Display when purchasing a <b>Package</b>`),
        termsAt(TermsPlace.PURCHASING_MEMBERSHIP, html`Display when purchasing a <b>Membership</b>`),
        termsAt(TermsPlace.PURCHASING_PRODUCT, html`Display when purchasing a <b>Product</b>`),
        rich('terms_conditions_message', 'Terms & Conditions', {
          placeholder: 'Enter your custom Terms & Conditions here...',
        }),
      ],
    },
  ),
];

/** The whole table. The record gives the choices of its drop-down lists. */
export function settingsRows(
  form: SettingsForm,
  lists: SessionLists,
  openStoreOrder: () => unknown,
): Rows<SettingsForm> {
  return [
    toggle(inverseOf('disabled'), 'Enable Client Area'),
    note('You have disabled the Client Area feature. You can change the mode above.', {
      when: ({ disabled }) => disabled,
    }),
    ...[
      ...WEB_SITE,
      ...signUpRows(form),
      ...classRows(form),
      ...sessionRows(form, lists),
      ...otherRows(form, openStoreOrder),
    ].map(
      // A hidden heading hides its whole card.
      (row) => (row.kind === 'heading' ? { ...row, when: ({ disabled }: SettingsForm) => !disabled } : row),
    ),
    ...TERMS,
  ];
}
