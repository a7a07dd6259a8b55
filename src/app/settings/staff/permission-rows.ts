/*
 * Describes the permissions form as rows bound to a StaffForm. A switch doesn't store its own
 * value: it reads on and locked through rightsOf and records a flip as a function in the form's
 * taps. The rules for what a flip entails stay in change and toggleGroup. Which groups are
 * unfolded is kept apart from this, in openGroups, so folding never alters a right.
 */
import { Rows, rowsFor } from '#core/ui/settings/rows';
import { change, fold, Group, Key, toggleGroup } from './permissions';
import { rightsOf, StaffForm } from './staff-form';

const { group, heading, toggle } = rowsFor<StaffForm>();

export const IS_TRAINER_TOOLTIP = 'They will appear in the assignable trainer list for member bookings etc';

/**
 * Adds a step that takes the rights and returns new ones, so a flip works on the rights it is
 * given later and not on those at the time of the click. The list is replaced, not extended in
 * place. Inside this function, change is the parameter and hides the imported function.
 */
const tap = (form: StaffForm, change: StaffForm['taps'][number]) => (form.taps = [...form.taps, change]);

/**
 * Builds the switch for one key, greyed out while that key is locked. The information form spreads
 * the LOGIN row and adds nested rows to it.
 */
export const right = (key: Key, label: string, tooltip?: string) =>
  toggle(
    {
      get: (form) => rightsOf(form).on.includes(key),
      set: (form, isOn) => tap(form, (rights) => change(rights, key, isOn)),
    },
    label,
    { tooltip, off: (form) => rightsOf(form).locked.includes(key) },
  );

/**
 * Returns two rows, a blank heading as separator and the group itself, which is why callers spread
 * the result.
 */
const section = (name: Group, label: string, tooltip: string, rows: Rows<StaffForm>) => [
  heading(),
  group(label, rows, {
    tooltip,
    isOpen: {
      get: ({ openGroups }) => openGroups.includes(name),
      set: (form, isOpen) => (form.openGroups = fold(form.openGroups, name, isOpen)),
    },
    toggle: toggle(
      {
        // The group's own switch is stored under the group's name beside the keys. It is not
        // worked out from the rows below it, so it can be on while some of them are off.
        get: (form) => rightsOf(form).on.includes(name),
        set: (form, isOn) => tap(form, (rights) => toggleGroup(rights, name, isOn)),
      },
      `All of ${label}`,
      { off: (form) => rightsOf(form).locked.includes(name) },
    ),
  }),
];

/**
 * The row for viewing their own bookings is fixed: it reads as on, ignores changes and stays
 * greyed out, as no key stands behind it. The key SERVICES has no row here, yet a stored one is
 * kept and sent back.
 */
export const PERMISSION_ROWS = [
  right('LOGIN', 'Login access', 'Able to sign in to korvane'),
  right('IS_TRAINER', 'Is a trainer', IS_TRAINER_TOOLTIP),
  ...section('bookingPermissions', 'Bookings', 'Access to the Schedule and which events they can see', [
    toggle({ get: () => true, set: () => undefined }, 'View their own bookings', { off: () => true }),
    right('CALENDAR_OWN_EDIT', '+ create/edit own booking'),
    right('CALENDAR_OWN_RECONCILE', '+ allow reconciling'),
    right('CALENDAR_ALL', "View everyone's bookings"),
    right('CALENDAR_ALL_EDIT', '+ create/edit bookings'),
    right('CALENDAR_ALL_RECONCILE', '+ allow reconciling'),
    right(
      'HIDE_BOOKING_PRICES',
      'Hide booking prices',
      'Session/Class prices will be hidden from the Calendar, Bookings & Reconcile screens, but still visible in Reporting/Invoicing/Services areas (if access is granted there).',
    ),
    right('PREVENT_EDITING_PAST_RECONCILED_BOOKINGS', 'Prevent editing past reconciled bookings'),
  ]),
  ...section('memberPermissions', 'Clients', 'Access to Client profiles and what they view/change', [
    right('CLIENTS', 'Clients'),
    right('CLIENTS_FINANCE', '+ show financial info'),
    right('HIDE_PAYMENT_INTEGRATION_TAB', '+ hide payment integration'),
    right('HIDE_CLIENT_SERVICES', '+ hide services'),
    right('CLIENTS_PACKAGES_MEMBERSHIPS', '+ assign services'),
    right('ONLY_SHOW_ASSIGNED_CLIENTS_INFO', "+ only show 'assigned' clients"),
    right('PREVENT_CHANGING_CLIENT_STATUS', '+ prevent changing client status'),
  ]),
  ...section('otherPermissions', 'Other', 'Miscellaneous permissions', [
    right('MAKE_PAYMENT_ON_RECONCILE_FORM', "Access to 'Make a payment'"),
    right(
      'ACCESS_ASSIGNED_CLIENTS_DATA',
      "Only show data that relates to clients 'assigned' to this staff",
      "If enabled, the staff will only be able to access information which belongs to clients who have been specifically 'Assigned' to the staff. They will not be able to see any client related data for those clients who are not assigned to them.",
    ),
  ]),
  ...section('servicePermissions', 'Services', 'Access to all services', [
    right('PACKAGES', 'Packages'),
    right('MEMBERSHIPS', 'Memberships'),
    right('PRODUCTS', 'Products'),
    right('SESSION_TEMPLATES', 'Session templates'),
    right('CLASS_TEMPLATES', 'Class templates'),
  ]),
  heading(),
  right('FINANCES', 'Finances', 'Access to the Finances area'),
  ...section('reportPermissions', 'Reporting', 'Access to all reports', [
    right('REPORTING', 'General Reports'),
    right('FINANCIAL_REPORTS', 'Financial Reports'),
    right('PAYROLL_REPORTS', 'Payroll Reports'),
  ]),
  heading(),
  right('MESSAGING', 'Messaging', 'Access to messaging members'),
  right('PERMISSIONS', 'Manage staffs', 'Ability to add/edit/remove other Staff accounts and permissions'),
  right(
    'SETTINGS',
    'Settings (Admin)',
    'Ability to manage all settings and account configurations, used for Administrators only',
  ),
];
