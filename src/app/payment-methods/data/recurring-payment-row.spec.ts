/*
 * Checks how a raw schedule record becomes a row: the texts cleaned of HTML, and the actions that
 * the row permits. Each case lays a few changes over one running schedule, converts the result,
 * and compares both the expected fields and the list of permitted actions. The conversion is a
 * pure function, so the cases share nothing but that base record and can run in any order.
 */
import { RecurringPaymentRecord } from '#core/models/payments/recurring-payment';
import { toRecurringPaymentRow } from './recurring-payment-row';

/**
 * The base that the cases vary: status `edit`, mode `cancel` and both pause flags 0, which
 * together permit edit, cancel and pause. The tags, the `&amp;` and the `<br>` are there to be
 * cleaned away.
 */
const running = {
  id: '7',
  name: '<span>Mum &amp; kid</span>',
  date: '05/01/2026',
  amount: '$20.00',
  term: '12<br> weeks',
  category_id: '',
  status: 'edit',
  actions: { mode: 'cancel', is_paused: 0, future_pause: 0 },
  pause_info_params: { paused_until: '', will_be_paused: '' },
};
/**
 * Joins the names of the permitted actions in the fixed order of the keys below, so an expected
 * string must keep that order: `edit cancel pause`, not `pause edit cancel`.
 */
const allowed = ({ isAllowEdit, isAllowDelete, isAllowCancel, ...row }: ReturnType<typeof toRecurringPaymentRow>) =>
  Object.entries({
    edit: isAllowEdit,
    delete: isAllowDelete,
    cancel: isAllowCancel,
    pause: row.isAllowPause,
    option: row.isAllowPauseOption,
    resume: row.isAllowResume,
  })
    .filter(([, isAllowed]) => isAllowed)
    .map(([action]) => action)
    .join(' ');

it('shows the texts of a schedule without their marks', () => {
  // The break inside `12<br> weeks` becomes a single space, and the name is joined to the amount
  // by a bar.
  expect(toRecurringPaymentRow(running)).toMatchObject({
    name: 'Mum & kid',
    nameDisplay: 'Mum & kid | $20.00',
    term: '12 weeks',
    paymentStatus: '',
    linkedText: '',
    isFailed: false,
  });
});

// Each case gives a title, the changed fields, the permitted actions and the fields to compare. A
// pause with a change link permits `option` in place of `resume`, and a pause ahead permits
// `option` in place of `pause`.
it.each<[string, Partial<RecurringPaymentRecord>, string, object]>([
  ['running', {}, 'edit cancel pause', { isPaused: false }],
  ['without a name', { name: null }, 'edit cancel pause', { nameDisplay: '$20.00', isFailed: false }],
  [
    'with a failed charge',
    {
      name: '<span>Mum <i class="glyphicon glyphicon-exclamation-sign hand bootstrap-tooltip"></i></span>',
      amount: '',
    },
    'edit cancel pause',
    { isFailed: true, nameDisplay: 'Mum' },
  ],
  [
    'paused',
    {
      actions: { mode: 'cancel', is_paused: '1' },
      pause_info_params: { paused_until: ' paused (until 29 May, 2024) ' },
    },
    'edit cancel resume',
    { isPaused: true, paymentStatus: '(until 29 May, 2024)' },
  ],
  [
    'with a pause that can still be changed',
    {
      actions: { mode: 'cancel', is_paused: 1 },
      pause_info_params: {
        paused_until: 'paused (until 29 May, 2024 <a class="change_reccuring_record" href="#">change</a>)',
      },
    },
    'edit cancel option',
    { isPaused: true, paymentStatus: '(until 29 May, 2024)' },
  ],
  [
    'with a pause ahead',
    {
      actions: { mode: 'cancel', future_pause: 1 },
      pause_info_params: { will_be_paused: 'will be paused from 01 May, 2024 to 29 May, 2024' },
    },
    'edit cancel option',
    {
      isPaused: false,
      pause_info_params: { will_be_paused: '(will be paused from 01 May, 2024 to 29 May, 2024)' },
    },
  ],
  [
    'linked to a membership',
    { name: '<span>Paused classes<br>linked to membership</span>', actions: { mode: '' } },
    'edit',
    { name: 'Paused classes', linkedText: '(linked to membership)', paymentStatus: '' },
  ],
  [
    'linked and paused',
    {
      name: '<span>Gym<br>linked to membership, paused</span>',
      actions: { mode: '', is_paused: 1 },
      pause_info_params: { paused_until: 'paused (until 29 May, 2024)' },
    },
    'edit resume',
    { linkedText: '(linked to membership, paused)', paymentStatus: '(until 29 May, 2024)' },
  ],
  [
    'linked with a pause ahead',
    {
      name: '<span>Hide &amp; seek<br>(<span class="hide" data-classes="alert alert-danger small-alert">linked to membership will be paused from 01 May, 2024</span>)<br></span>',
      actions: { mode: '' },
    },
    'edit',
    {
      name: 'Hide & seek',
      linkedText: '(linked to membership)',
      willBePausedText: 'will be paused from 01 May, 2024',
      paymentStatus: '',
    },
  ],
  [
    'cancelled',
    { name: '<span>Gym<br/>cancelled</span>', status: '', actions: { mode: 'delete' } },
    'delete',
    { name: 'Gym', paymentStatus: 'cancelled' },
  ],
  ['without actions', { actions: undefined }, 'edit', {}],
  ['with null for its records', { actions: null, pause_info_params: null }, 'edit', {}],
  [
    'with other words for no pause',
    {
      actions: { mode: 'cancel', future_pause: '0' },
      pause_info_params: { paused_until: false, will_be_paused: null },
    },
    'edit cancel pause',
    { isPaused: false },
  ],
])('reads a schedule %s', (_, changes, actions, expected) => {
  // The merge is shallow: a case that changes `actions` or `pause_info_params` replaces the whole
  // object, so flags it leaves out are undefined rather than 0.
  const row = toRecurringPaymentRow({ ...running, ...changes });
  // Fields that a case doesn't name are ignored here.
  expect(row).toMatchObject(expected);
  // The actions are compared as a whole, so one permitted by mistake fails the case too.
  expect(allowed(row)).toBe(actions);
});
