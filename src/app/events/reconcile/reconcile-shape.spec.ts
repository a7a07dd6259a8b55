import { ReconcileClient, ReconcileData } from '#calendar/data/event.service';
import { shapeClient, shapeReconcile } from './reconcile-shape';

const viewer = { isClass: true, isCancelled: false, hideBookingPrices: false, price: (amount: number) => `$${amount}` };
const entry = (members: object) =>
  ({
    id: '7',
    client_id: '7',
    firstlast: 'Ann Lee Moss',
    charged: '20.00',
    client_balance: 0,
    ...members,
  }) as unknown as ReconcileClient;

const packages = { 4: { id: 4, package_name: 'Ten', count_classes: '10', count_classes_leave: 3, count_sessions: -1 } };
const memberships = [{ id: '5', membership_name: 'All in', count_classes: 'unlimited', count_sessions: 2 }];
const ten = { id: '4', name: 'Ten', credits: '3 left from 10' };
const allIn = { id: '5', name: 'All in', credits: 'unlimited' };

describe('a client on the reconcile page', () => {
  it.each<[string, object, object, boolean?]>([
    ['has a name of its words', {}, { first: 'Ann', last: 'Lee' }],
    [
      'attended and pays what it is charged, in cash',
      {},
      {
        charged: 20,
        chargedCore: 20,
        payment_amount: 20,
        payment_type: 'cash',
        attendance: 'attended',
        subText: '$20',
      },
    ],
    ['pays with the stored method', { clientpay_type: 'stripe' }, { payment_type: 'stripe' }],
    ['may owe something', { client_balance: 15.1 }, { not_enough_credits_strict: false, payment_amount: 20 }],
    [
      'may not owe anything to a strict business',
      { client_balance: 15.1 },
      { not_enough_credits_strict: true, payment_amount: 4.9 },
      true,
    ],
    ['has enough for a strict business', { client_balance: 20 }, { not_enough_credits_strict: false }, true],
    [
      'booked with a package',
      { is_booked: '1', client_package_id: 4, packages, memberships },
      { booked_package: true, use_package: true, use_membership: false, charged: 20, subText: 'Package' },
    ],
    [
      'booked with a membership',
      { is_booked: 1, membership_owing_id: '5', packages, memberships },
      { booked_membership: true, use_membership: true, use_package: false, subText: 'Membership' },
    ],
    [
      'paid online, and has nothing to choose',
      { is_booked: 1, booked_paid: 1, packages, memberships },
      { packages: null, memberships: null, use_package: false, use_membership: false, charged: 20, subText: 'Payment' },
    ],
    [
      'chooses between both kinds',
      { packages, memberships },
      { packages: [ten], memberships: [allIn], use_package: false, charged: 20, subText: 'Package + Membership' },
    ],
    [
      'has only packages, and uses the first',
      { packages, memberships: null },
      { use_package: true, client_package_id: '4', charged: 0, subText: 'Package' },
    ],
    [
      'has only memberships, and uses the first',
      { packages: {}, memberships },
      { use_membership: true, membership_owing_id: '5', charged: 0, subText: 'Membership' },
    ],
    [
      'is through, and was charged though there was a package',
      { is_reconciled: 1, attendance: 'no show', packages },
      { use_package: false, charged: 20, attendance: 'no show', subText: 'Reconciled' },
    ],
    ['is described by the service', { reconcile_header_text: 'Late', packages }, { subText: 'Late' }],
    ['has a photo', { photo_filename: 'files/1.png' }, { photo: expect.stringMatching(/^http.+\/files\/1\.png$/) }],
    ['is in credit', { in_credit: '12.50' }, { in_credit: 12.5 }],
  ])('%s', (_, members, expected, isStrict = false) => {
    expect(shapeClient(entry(members), isStrict, viewer)).toMatchObject(expected);
  });

  it('shows no amount to those who may not see one', () => {
    expect(shapeClient(entry({}), false, { ...viewer, hideBookingPrices: true }).subText).toBe('');
  });
});

it('adds up what clients are charged, and offers what can have happened', () => {
  const clients = [{ charged: '20.10' }, { charged: '0.20' }, { packages }].map(entry);
  const data = { event_clients: { ...clients }, attendance: ['attended', 'cancelled'] } as unknown as ReconcileData;
  expect(shapeReconcile(data, viewer)).toMatchObject({ cost: 20.3, attendance: ['attended', 'cancelled'] });
  expect(shapeReconcile(data, { ...viewer, isCancelled: true }).attendance).toEqual(['cancelled']);
  const nobody = { attendance: [] } as unknown as ReconcileData;
  expect(shapeReconcile(nobody, viewer)).toMatchObject({ clients: [], cost: 0 });
});
