import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, CanActivateFn, provideRouter, RouterStateSnapshot } from '@angular/router';
import { User } from '#core/models/account/user';
import { toRoutes } from '#core/page/route-table';
import { StorageKeys } from '#core/storage/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { PAGES } from './room-tables';

/** Written by hand, so that a changed route has to be meant. "+" joins rights that are all needed, "/" alternatives. */
const MAY_OPEN: Readonly<Record<string, string>> = {
  anybody: `
    /authentication-login /authentication-register /authentication-remembers /client-signup
    /authentication-password-reset /authentication-password-reset-area
    /authentication-additional-trainers /authentication-additional-accounts /authentication-extra-trainers
    /authentication-multi-accounts /authentication-family-accounts /authentication-diffirent-accounts
    /trainer-info-confirm /authentication-trainer-business`,
  'clients, trainers': `
    /authentication-introduction /authentication-extra-accounts /change-password
    /tabs/dashboard /tabs/calendar /others-workouts /setting-menu /setting-push-notifications`,
  clients: `
    /tabs/bookings /tabs/bookings/my-booking /tabs/bookings/classes
    /booking-session /event-class-booking /event-classes-booking /event-info
    /tabs/payments /client-finances-my-purchases /client-finances-transactions /client-finances-invoices
    /client-finances-recurring-payments /client-finances-paynow /setting-payment-methods
    /tabs/stores /stores-booking-menu /stores-categories /stores-product-list /stores-product-details
    /stores-package-list /stores-package-details /stores-membership-list /stores-membership-details
    /tabs/more /client-workout-planner /client-nutrition-planner /others-nutritions /my-assessments /my-assessment
    /client-chat /shared-documents /others-shared /my-client-form /setting-family-account
    /personal-info /communication-preferences /setting-personal-settings /setting-business-contact`,
  trainers: `
    /tabs/dashboard/upcoming /tabs/dashboard/past /tabs/dashboard/summary /tabs/dashboard/reminders
    /dashboard-reminder /event /event-check-in /event-reconcile /chat /setting-personal`,
  'clients, trainers with MESSAGING': '/messaging',
  'clients, trainers with SETTINGS': '/setting-account',
  'clients, trainers with CLIENTS': '/clients-vaccine-verification',
  'trainers with CLIENTS': `
    /tabs/clients /clients-list /clients-setting /clients-details /clients-info /clients-summary /clients-notes
    /clients-events /clients-family-account /clients-document-photos /clients-form /clients-messaging /clients-chat
    /clients-payments /clients-training /clients-training/:action /client-assessments /assessment
    /nutrition-planner /workout-planner /workout-planner/workouts-by-categories/:id`,
  'trainers with CLIENTS + CLIENTS_FINANCE': '/clients-payments/transactions /clients-payments/invoices',
  'trainers with CLIENTS, but not HIDE_PAYMENT_INTEGRATION_TAB': `
    /clients-payments/payment-integration /clients-payments/stripe /clients-payments/debitsuccess
    /clients-payments/ezidebit /clients-payments/paysmart /clients-payments/gocardless
    /clients-payments/stripe-gocardless`,
  'trainers with CLIENTS, but not HIDE_CLIENT_SERVICES': `
    /clients-services /clients-services/packages /clients-services/memberships /clients-services/products`,
  'trainers with PACKAGES / MEMBERSHIPS / PRODUCTS / SESSION_TEMPLATES / CLASS_TEMPLATES': `
    /tabs/services /services-discount-list /services-discount-list/new /services-discount-list/details/:id`,
  'trainers with CLIENTS_PACKAGES_MEMBERSHIPS / PACKAGES / MEMBERSHIPS / PRODUCTS': '/services-categories',
  'trainers with CLIENTS_PACKAGES_MEMBERSHIPS / PACKAGES': `
    /services-package-list /services-package /services-package-actives`,
  'trainers with CLIENTS_PACKAGES_MEMBERSHIPS / MEMBERSHIPS': `
    /services-membership-list /services-membership /services-membership-actives`,
  'trainers with CLIENTS_PACKAGES_MEMBERSHIPS / PRODUCTS': `
    /services-product-list /services-product /services-product-actives`,
  'trainers with SESSION_TEMPLATES': '/services-session-template-list',
  'trainers with CLASS_TEMPLATES': '/services-class-template-list',
  'trainers with SESSION_TEMPLATES / CLASS_TEMPLATES': '/services-event-template',
  'trainers with FINANCES': `
    /tabs/finances /finances /finances/balances /finances/transactions /finances/invoices /finances/payments
    /finances/expenses`,
  'trainers with KIOSK': '/setting-kiosk /clients-onsite-check-in',
  'trainers with PERMISSIONS': '/trainer-management /trainer-management/:id',
  'trainers with SETTINGS': `
    /setting-client-area /setting-payment-integration /setting-invoice-receipts-tax /setting-notifications
    /setting-miscellaneous /setting-shared-documents`,
};

const RIGHTS = [
  ...['CLIENTS', 'CLIENTS_FINANCE', 'CLIENTS_PACKAGES_MEMBERSHIPS', 'PACKAGES', 'MEMBERSHIPS', 'PRODUCTS'],
  ...['SESSION_TEMPLATES', 'CLASS_TEMPLATES', 'FINANCES', 'MESSAGING', 'KIOSK', 'PERMISSIONS', 'SETTINGS'],
];
const LIMITS = ['HIDE_CLIENT_SERVICES', 'HIDE_PAYMENT_INTEGRATION_TAB', 'ONLY_SHOW_ASSIGNED_CLIENTS_INFO'];

/** Each page with its guards and those of the hosts that it lies in. */
function guardedPages(host = '', outer: readonly CanActivateFn[] = []): [string, readonly CanActivateFn[]][] {
  return toRoutes(PAGES, host).flatMap(({ path, canActivate = [] }) => {
    const address = `${host}/${path}`;
    const guards = [...outer, ...(canActivate as CanActivateFn[])];
    return [[address, guards], ...(PAGES[address]?.isHost ? guardedPages(address, guards) : [])];
  });
}

function signIn(module: string, user: object): void {
  const storage = TestBed.inject(StorageService);
  storage.setToken('token');
  storage.setModule(module);
  storage.setUser(new User(user));
}

const isOpen = (address: string, guards: readonly CanActivateFn[]) =>
  guards.every(
    (guard) =>
      TestBed.runInInjectionContext(() =>
        guard({} as ActivatedRouteSnapshot, { url: address } as RouterStateSnapshot),
      ) === true,
  );

/** Tries the page as all kinds of visitors, and words the outcome as the table does. */
function whoMayOpen(address: string, guards: readonly CanActivateFn[]): string {
  const isOpenTo = (module: string, user: object) => {
    signIn(module, user);
    return isOpen(address, guards);
  };
  const isOpenToStaff = (...rights: string[]) =>
    isOpenTo('pts', { trainer_id: '2', trainer_permissions: Object.fromEntries(rights.map((right) => [right, 1])) });

  TestBed.inject(StorageService).clearNativeStorage();
  if (isOpen(address, guards)) return 'anybody';
  const clients = isOpenTo(User.CLIENT_MODULE, {}) ? ['clients'] : [];
  if (!isOpenTo('pts', {})) return clients.join();
  const needed = RIGHTS.filter((right) => !isOpenToStaff(...RIGHTS.filter((other) => other !== right)));
  const oneOf = isOpenToStaff(...needed) ? [] : RIGHTS.filter((right) => isOpenToStaff(...needed, right));
  const rights = [...needed, ...(oneOf.length ? [oneOf.join(' / ')] : [])].join(' + ');
  const limits = LIMITS.filter((limit) => !isOpenToStaff(...RIGHTS, limit)).map((limit) => `but not ${limit}`);
  return [...clients, rights ? `trainers with ${rights}` : 'trainers', ...limits].join(', ');
}

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
});

it('opens each page to those whom it is meant for, and to nobody else', () => {
  const expected = Object.entries(MAY_OPEN).flatMap(([who, pages]) =>
    pages
      .trim()
      .split(/\s+/)
      .map((address) => [address, who]),
  );
  const found = guardedPages().map(([address, guards]) => [address, whoMayOpen(address, guards)]);
  expect(Object.fromEntries(found)).toEqual(Object.fromEntries(expected));
});

it('opens nothing but the kiosk while the device serves as one', () => {
  signIn('pts', {});
  TestBed.inject(StorageService).setNativeStorage(StorageKeys.KIOSK_KEY, true);
  const open = guardedPages().filter(([address, guards]) => isOpen(address, guards));
  expect([...new Set(open.map(([address]) => address))]).toEqual(['/setting-kiosk']);
});
