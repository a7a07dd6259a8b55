/*
 * Maps the paths of the client profile area to lazily imported page modules. Each entry names the
 * side it belongs to, 'trainer' or 'client', and a loader that imports the module only when it is
 * called. An optional last argument carries the entry's conditions, often the shared PROFILE_PAGE,
 * otherwise its own permissions.
 */
import { Trainer } from '#core/models/account/trainer';
import { host, page } from '#core/page/pages';
import { PROFILE_PAGE } from '#core/page/profile-page';

/**
 * No type annotation here: the inferred type keeps the literal paths and their parameter types,
 * which the Rooms declaration below picks up through typeof. The two host entries are shells whose
 * tabs live under their own path, such as '/clients-payments/transactions'. In '/clients-services'
 * the spread comes first, so the hiddenBy written after it wins over one from PROFILE_PAGE.
 */
export const routes = {
  '/tabs/clients': page('trainer', async () => (await import('./menu/clients-menu.page')).ClientsMenuPageModule, {
    permissions: [Trainer.CLIENTS_PERMISSION],
  }),
  '/clients-list': page<{ readonly status?: string } | undefined>(
    'trainer',
    async () => (await import('./list/clients-list.page')).ClientsListPageModule,
    { permissions: [Trainer.CLIENTS_PERMISSION] },
  ),
  '/clients-setting': page(
    'trainer',
    async () => (await import('./hub/clients-setting.page')).ClientsSettingPageModule,
    PROFILE_PAGE,
  ),
  '/clients-info': page(
    'trainer',
    async () => (await import('./hub/clients-info.page')).ClientsInfoPageModule,
    PROFILE_PAGE,
  ),
  '/clients-summary': page(
    'trainer',
    async () => (await import('./summary/clients-summary.page')).ClientsSummaryPageModule,
    PROFILE_PAGE,
  ),
  '/clients-notes': page(
    'trainer',
    async () => (await import('./notes/clients-notes.page')).ClientsNotesPageModule,
    PROFILE_PAGE,
  ),
  '/clients-events': page(
    'trainer',
    async () => (await import('./events/clients-events.page')).ClientsEventsPageModule,
    PROFILE_PAGE,
  ),
  '/clients-family-account': page(
    'trainer',
    async () => (await import('./family/clients-family-account.page')).ClientsFamilyAccountPageModule,
    PROFILE_PAGE,
  ),
  '/clients-onsite-check-in': page(
    'trainer',
    async () => (await import('./check-in/clients-onsite-check-in.page')).ClientsOnsiteCheckInPageModule,
    {
      needsClient: true,
      permissions: [Trainer.KIOSK_PERMISSION],
    },
  ),
  '/clients-payments': host(
    'trainer',
    async () => (await import('./shells/clients-payments.page')).ClientsPaymentsPageModule,
    PROFILE_PAGE,
  ),
  '/clients-services': host(
    'trainer',
    async () => (await import('./shells/clients-services.page')).ClientsServicesPageModule,
    {
      ...PROFILE_PAGE,
      hiddenBy: Trainer.HIDE_CLIENT_SERVICES,
    },
  ),
  '/setting-kiosk': page('trainer', async () => (await import('./kiosk/setting-kiosk.page')).SettingKioskModule, {
    permissions: [Trainer.KIOSK_PERMISSION],
  }),
  '/setting-family-account': page(
    'client',
    async () => (await import('./family/family-account.page')).FamilyAccountModule,
  ),
};

/**
 * Declaration merging adds this area's table to the Rooms interface for the type checker alone;
 * nothing happens at run time. The key has to stay distinct from those that other areas merge in.
 */
declare module '#core/page/pages' {
  interface Rooms {
    clientProfile: typeof routes;
  }
}
