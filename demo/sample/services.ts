/*
 * Fills the sample's catalogue with packages and memberships. addPackage and addMembership each
 * lay the details of an offer over a full set of defaults, so a call names only what is special
 * about it. Categories are found by name in a map built at the start, so they have to be in the
 * database before this runs. Offers that other samples need are returned by key; the rest are only
 * stored.
 */
import type { Db } from '../records/db';
import type { MembershipRecord, PackageRecord } from '../records/services';
import type { New } from '../records/table';

/**
 * Leaves every field optional except the name and the description. Text names the description
 * field, because packages and memberships call theirs differently.
 */
type Details<T extends PackageRecord | MembershipRecord, Text extends keyof T> = Partial<New<T>> &
  Pick<T, 'name' | Text>;

/**
 * Periods are stored as a number of days in text form.
 */
const [WEEK, MONTH] = ['7', '30'] as const;

/** The packages and memberships on offer. */
export function addServices(db: Db) {
  // The kind of service is part of the key, as in 'package Sessions', so a package category and a
  // membership category may share a name.
  const categories = new Map(db.service_categories.all().map(({ service, name, id }) => [`${service} ${name}`, id]));
  // Defaults common to both kinds of offer. Being spread first, they give way to anything set
  // later.
  const sale = { payment_category_id: '', allow_purchase: 1, allow_limit_discount: 0, share_with: [] } as const;

  // An empty or unknown category finds nothing in the map and gives '', so a misspelt name leaves
  // the offer without a category instead of failing. Without a term in details, the count stays 0
  // and the period empty, as for the five classes that can be used at leisure.
  const addPackage = (
    order: number,
    total_cost: string,
    category: string,
    details: Details<PackageRecord, 'package_description'>,
  ) =>
    db.packages.add({
      ...sale,
      order,
      total_cost,
      service_category_id: categories.get(`package ${category}`) ?? '',
      count_sessions: 0,
      count_classes: 0,
      package_term_count: 0,
      package_term_period: '',
      ...details,
    });

  /** Its payments, its credits and its term all go by the same period. */
  const addMembership = (
    order: number,
    payment_amount: string,
    category: string,
    period: string,
    details: Details<MembershipRecord, 'membership_description'>,
  ) =>
    db.memberships.add({
      ...sale,
      order,
      payment_amount,
      service_category_id: categories.get(`membership ${category}`) ?? '',
      payment_period: period,
      term_period: period,
      count_sessions_period: period,
      count_classes_period: period,
      term_count: 1,
      unlimited_membership: 0,
      minimal_term: null,
      count_sessions: 0,
      count_classes: 0,
      allow_once_off_purchase: 0,
      is_accumulate_membership: 0,
      is_accumulate_membership_has_expire: 0,
      accumulate_membership_expire_periods: null,
      membership_enforce_start_date: '',
      membership_enforce_fixed_start_date: '',
      membership_enforce_day_of_month: '',
      membership_enforce_day_of_week: '',
      ...details,
    });

  // Not returned, like the two offers after it. The position is passed as a number, so adding it
  // before the others does not put it ahead of them.
  addPackage(5, '400.00', 'Sessions', {
    name: '10 partner sessions',
    package_description: 'For two who train together; the price is for each.',
    count_sessions: 10,
    package_term_count: 12,
    package_term_period: WEEK,
  });
  addPackage(6, '35.00', 'Trials', {
    name: 'Starter hour',
    package_description: 'An hour with a trainer, to find out what suits you.',
    count_sessions: 1,
  });
  // WEEK is passed once and serves for payment, credits and term alike: 39.00 and three classes
  // each week, for twelve weeks.
  addMembership(5, '39.00', 'Classes', WEEK, {
    name: 'Early bird',
    membership_description: 'Three classes a week, for those who train before work.',
    term_count: 12,
    count_classes: 3,
  });
  // The keys are what other samples use, such as trial and fiveClasses for the discounts and
  // halfYear for the store. A class count of -1 means no limit, while 0, the default, means none
  // are included. Terms multiply: twelve of WEEK make 84 days for the ten sessions, and 26
  // payments of 20.00 make 520.00 for the half year. The unlimited membership keeps the default
  // term of one month and sets its own flag, with a minimal term of 3.
  return {
    tenSessions: addPackage(1, '550.00', 'Sessions', {
      name: '10 sessions',
      package_description: 'Ten hours with your trainer, within twelve weeks.',
      count_sessions: 10,
      package_term_count: 12,
      package_term_period: WEEK,
    }),
    fiveClasses: addPackage(2, '85.00', '', {
      name: '5 classes',
      package_description: 'Five classes of your choice, whenever it suits you.',
      count_classes: 5,
    }),
    monthOfClasses: addPackage(3, '120.00', '', {
      name: 'A month of classes',
      package_description: 'As many classes as you like, for a month.',
      count_classes: -1,
      package_term_count: 1,
      package_term_period: MONTH,
    }),
    trial: addPackage(4, '0.00', 'Trials', {
      name: 'Free trial',
      package_description: 'Your first class is on us.',
      count_classes: 1,
    }),

    twoClasses: addMembership(1, '30.00', 'Classes', WEEK, {
      name: '2 classes a week',
      membership_description: 'Any two classes a week, for twelve weeks.',
      term_count: 12,
      count_classes: 2,
    }),
    unlimited: addMembership(2, '180.00', 'All inclusive', MONTH, {
      name: 'Unlimited',
      membership_description: 'Every class, month by month.',
      unlimited_membership: 1,
      minimal_term: 3,
      count_classes: -1,
    }),
    halfYear: addMembership(3, '20.00', 'All inclusive', WEEK, {
      name: 'Half a year',
      membership_description: 'Every class for 26 weeks, at our best price.',
      term_count: 26,
      allow_once_off_purchase: 1,
      count_classes: -1,
    }),
    mondays: addMembership(4, '25.00', '', WEEK, {
      name: 'Monday start',
      membership_description: 'A class a week for eight weeks, beginning on a Monday.',
      term_count: 8,
      count_classes: 1,
      membership_enforce_start_date: 'mon',
    }),
  };
}

/**
 * Derived from the returned object, so a key added or renamed above changes the type at once, and
 * a sample still using an old key no longer passes the type check.
 */
export type SampleServices = ReturnType<typeof addServices>;
