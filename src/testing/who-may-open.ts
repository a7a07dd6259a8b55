/** Written by hand, so that a changed route has to be meant. "+" joins rights that are all needed, "/" alternatives. */
const PAGES: Readonly<Record<string, string>> = {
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

/** Every page, with who may open it. */
export const MAY_OPEN = Object.entries(PAGES).flatMap(([who, pages]) =>
  pages
    .trim()
    .split(/\s+/)
    .map((address) => [address, who] as const),
);
