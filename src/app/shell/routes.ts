import { Route, Routes } from '@angular/router';
import { Trainer } from '#core/models/account/trainer';
import { Access, authGuard } from './auth-guard';
import { wayIn } from './navigation';
import { AuthenticationLoginPageModule } from '#sign-in/login/login.page';

type Load = () => Promise<Routes>;

/** Shown until the page has code: give the entry its `load` then, and its mode. */
const unbuilt: Load = () => import('./unbuilt.page').then((page) => page.UnbuiltPageModule);

/** A page that opens without a sign-in. `name` is the exported routes of the page, loaded on the first visit. */
function open(path: string, name: string, load = unbuilt): Route {
  return { path, loadChildren: load, data: { screen: name } };
}

/** A page on the way into an account. */
function entrance(path: string, name: string, load: Load): Route {
  return { ...open(path, name, load), canActivate: [wayIn] };
}

function page(path: string, name: string, load = unbuilt, access: Access = {}): Route {
  return { ...open(path, name, load), canActivate: [authGuard(access)] };
}

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'tabs' },

  // The one page that comes with the app itself: whoever starts it without a session waits for this one.
  entrance('authentication-login', 'AuthenticationLoginPageModule', async () => AuthenticationLoginPageModule),
  entrance('authentication-register', 'AuthenticationRegisterPageModule', () =>
    import('#sign-in/register/register.page').then((page) => page.AuthenticationRegisterPageModule),
  ),
  entrance('authentication-password-reset', 'AuthenticationPasswordResetPageModule', () =>
    import('#sign-in/passwords/password-reset.page').then((page) => page.AuthenticationPasswordResetPageModule),
  ),
  entrance('authentication-password-reset-area', 'AuthenticationPasswordResetAreaPageModule', () =>
    import('#sign-in/passwords/password-reset-area.page').then(
      (page) => page.AuthenticationPasswordResetAreaPageModule,
    ),
  ),
  entrance('authentication-remembers', 'AuthenticationRemembersPageModule', () =>
    import('#sign-in/remembers/remembers.page').then((page) => page.AuthenticationRemembersPageModule),
  ),
  open('authentication-additional-trainers', 'AuthenticationAdditionalTrainersPageModule', () =>
    import('#sign-in/accounts/additional-trainers.page').then(
      (page) => page.AuthenticationAdditionalTrainersPageModule,
    ),
  ),
  entrance('authentication-additional-accounts', 'AdditionalAccountsModule', () =>
    import('#sign-in/accounts/choose-account.page').then((page) => page.AdditionalAccountsModule),
  ),
  entrance('authentication-extra-trainers', 'AuthenticationExtraTrainersPageModule', () =>
    import('#sign-in/accounts/choose-account.page').then((page) => page.AuthenticationExtraTrainersPageModule),
  ),
  entrance('authentication-multi-accounts', 'AuthenticationMultiAccountsPageModule', () =>
    import('#sign-in/accounts/choose-account.page').then((page) => page.AuthenticationMultiAccountsPageModule),
  ),
  entrance('authentication-family-accounts', 'AuthenticationFamilyAccountsPageModule', () =>
    import('#sign-in/accounts/choose-account.page').then((page) => page.AuthenticationFamilyAccountsPageModule),
  ),
  entrance('authentication-diffirent-accounts', 'AuthenticationDiffirentAccountsPageModule', () =>
    import('#sign-in/accounts/choose-account.page').then((page) => page.AuthenticationDiffirentAccountsPageModule),
  ),
  entrance('authentication-trainer-business', 'AuthenticationTrainerBusinessPageModule', () =>
    import('#sign-in/find-business/found-businesses.page').then((page) => page.AuthenticationTrainerBusinessPageModule),
  ),
  entrance('trainer-info-confirm', 'TrainerInfoConfirmPageModule', () =>
    import('#sign-in/find-business/find-business.page').then((page) => page.TrainerInfoConfirmPageModule),
  ),
  entrance('client-signup', 'ClientSignupPageModule', () =>
    import('#sign-in/sign-up/client-signup.page').then((page) => page.ClientSignupPageModule),
  ),
  open('client-finances-paynow', 'ClientPaynowPageModule'),

  // App shell and sign-in
  page('authentication-introduction', 'AuthenticationIntroductionPageModule', () =>
    import('#sign-in/register/introduction.page').then((page) => page.AuthenticationIntroductionPageModule),
  ),
  page('authentication-extra-accounts', 'AuthenticationExtraAccountsPageModule', () =>
    import('#sign-in/accounts/extra-accounts.page').then((page) => page.AuthenticationExtraAccountsPageModule),
  ),
  page('change-password', 'ChangePasswordModule', () =>
    import('#sign-in/passwords/change-password.page').then((page) => page.ChangePasswordModule),
  ),

  // Event editor and event operations
  page('event', 'EventPageModule', () => import('#events/editor/event.page').then((page) => page.EventPageModule), {
    mode: 'trainer',
  }),
  page(
    'event-check-in',
    'EventCheckInPageModule',
    () => import('#events/check-in/check-in.page').then((page) => page.EventCheckInPageModule),
    { mode: 'trainer' },
  ),
  page(
    'event-reconcile',
    'EventReconcilePageModule',
    () => import('#events/reconcile/reconcile.page').then((page) => page.EventReconcilePageModule),
    {
      mode: 'trainer',
      permissions: [Trainer.CALENDAR_OWN_RECONCILE_PERMISSION, Trainer.CALENDAR_ALL_RECONCILE_PERMISSION],
    },
  ),
  page(
    'event-info',
    'EventInfoPageModule',
    () => import('#events/info/event-info.page').then((page) => page.EventInfoPageModule),
    { mode: 'client' },
  ),

  // Clients
  page('clients-list', 'ClientsListPageModule'),
  page('clients-setting', 'ClientsSettingPageModule'),
  page('clients-details', 'ClientsDetailsPageModule'),
  page('clients-info', 'ClientsInfoPageModule'),
  page('clients-summary', 'ClientsSummaryPageModule'),
  page('clients-notes', 'ClientsNotesPageModule'),
  page('clients-events', 'ClientsEventsPageModule'),
  page('clients-family-account', 'ClientsFamilyAccountPageModule'),
  page('clients-payments', 'ClientsPaymentsPageModule'),
  page('clients-services', 'ClientsServicesPageModule'),
  page('clients-document-photos', 'ClientsDocumentPhotosPageModule'),
  page('clients-onsite-check-in', 'ClientsOnsiteCheckInPageModule'),
  page('clients-vaccine-verification', 'ClientVaccineVerificationModule'),
  page('setting-shared-documents', 'SettingSharedDocumentsPageModule'),
  page('setting-family-account', 'FamilyAccountModule'),
  page('setting-kiosk', 'SettingKioskModule'),
  page('shared-documents', 'ClientDocumentPhotosPageModule'),
  page('others-shared', 'OthersSharedPageModule'),

  // Client bookings
  page('booking-session', 'BookingSessionsPageModule'),
  page('event-class-booking', 'EventClassBookingPageModule'),
  page('event-classes-booking', 'EventClassesBookingPageModule'),

  // Service catalogue
  page('services-categories', 'ServicesCategoriesPageModule'),
  page('services-membership-list', 'ServicesMembershipListPageModule'),
  page('services-membership-actives', 'ServicesMembershipActivesClientPageModule'),
  page('services-membership', 'ServicesMembershipPageModule'),
  page('services-package-list', 'ServicePackageListPageModule'),
  page('services-package-actives', 'ServicesPackageActivesClientPageModule'),
  page('services-package', 'ServicesPackagePageModule'),
  page('services-product-list', 'ServiceProductListPageModule'),
  page('services-product-actives', 'ServicesProductActivesClientPageModule'),
  page('services-product', 'ServicesProductPageModule'),
  page('services-session-template-list', 'ServicesSessionTemplateListPageModule'),
  page('services-class-template-list', 'ServicesClassTemplateListPageModule'),
  page('services-event-template', 'ServicesEventTemplatePageModule'),
  page('services-discount-list', 'DiscountListModule'),

  // Finances
  page('client-finances-my-purchases', 'MyPurchasesModule'),
  page('client-finances-transactions', 'PastPaymentsPageModule'),
  page('client-finances-recurring-payments', 'RecurringPaymentsPageModule'),
  page('finances', 'FinancesPageModule'),

  // Invoices
  page('setting-invoice-receipts-tax', 'SettingInvoiceReceiptsTaxPageModule'),
  page('client-finances-invoices', 'ClientInvoicesPageModule'),

  // Payment methods: cards and bank accounts
  page('setting-payment-methods', 'SettingPaymentMethodsPageModule'),

  // Direct-debit integrations and recurring payments
  page('setting-payment-integration', 'SettingPaymentIntegrationPageModule'),

  // Workout library and plan editors
  page('others-workouts', 'OthersWorkoutsPageModule'),
  page('workout-planner', 'WorkoutPlannerPageModule'),

  // Workout assignment, programs and recording
  page('client-workout-planner', 'ClientWorkoutPlannerPageModule'),

  // Nutrition, assessments and client training
  page('clients-training', 'ClientsTrainingPageModule'),
  page('my-assessments', 'MyAssessmentsPageModule'),
  page('my-assessment', 'AssessmentPageModule'),
  page('assessment', 'AssessmentPageModule'),
  page('client-nutrition-planner', 'ClientNutritionPlannerPageModule'),
  page('others-nutritions', 'OthersNutritionsPageModule'),
  page('client-assessments', 'ClientAssessmentsPageModule'),
  page('nutrition-planner', 'NutritionPlannerPageModule'),

  // Dashboard
  page('dashboard-reminder', 'DashboardReminderPageModule'),

  // Client store
  page('stores-categories', 'StoreCategoriesPageModule'),
  page('stores-product-list', 'StoreProductListPageModule'),
  page('stores-product-details', 'ProductDetailModule'),
  page('stores-package-list', 'StorePackageListPageModule'),
  page('stores-package-details', 'PackageDetailModule'),
  page('stores-membership-list', 'StoreMembershipListPageModule'),
  page('stores-membership-details', 'MembershipDetailModule'),
  page('stores-booking-menu', 'StoresBookingMenuPageModule'),

  // Messaging and chat
  page('clients-messaging', 'ClientsMessagingPageModule'),
  page('clients-chat', 'ChatModule'),
  page('messaging', 'MessagingPageModule'),
  page('chat', 'TrainerChatModule'),
  page('client-chat', 'ClientChatModule'),

  // Client forms and client area
  page('clients-form', 'ClientsFormPageModule'),
  page('my-client-form', 'ClientsFormPageModule'),
  page('setting-client-area', 'SettingClientAreaPageModule'),

  // Settings and staff
  page('setting-menu', 'SettingMenuPageModule'),
  page('setting-personal', 'SettingPersonalPageModule'),
  page('personal-info', 'PersonalInfoPageModule'),
  page('communication-preferences', 'CommunicationPreferencesPageModule'),
  page('setting-account', 'SettingAccountPageModule'),
  page('setting-push-notifications', 'SettingPushNotificationPageModule'),
  page('setting-notifications', 'SettingNotificationPageModule'),
  page('setting-miscellaneous', 'SettingMiscellaneousPageModule'),
  page('trainer-management', 'TrainerManagementModule'),
  page('setting-personal-settings', 'PersonalSettingsModule'),
  page('setting-business-contact', 'SettingsBusinessContactPageModule'),

  // Last, since an empty path fits every address.
  {
    path: '',
    canActivate: [authGuard()],
    loadChildren: () => import('./tabs.page').then((tabs) => tabs.TabsPageModule),
  },
];
