import { Trainer } from '#core/models/account/trainer';
import { host, page, unbuilt } from '#core/page/pages';

export const routes = {
  '/tabs/clients': page('trainer', async () => (await import('./menu/clients-menu.page')).ClientsMenuPageModule, {
    permissions: [Trainer.CLIENTS_PERMISSION],
  }),
  '/clients-list': page<{ readonly status?: string } | undefined>(
    'trainer',
    async () => (await import('./list/clients-list.page')).ClientsListPageModule,
    { permissions: [Trainer.CLIENTS_PERMISSION] },
  ),
  '/clients-setting': page('trainer', unbuilt('ClientsSettingPageModule'), { needsClient: true }),
  '/clients-info': page('trainer', unbuilt('ClientsInfoPageModule'), { needsClient: true }),
  '/clients-summary': page('trainer', unbuilt('ClientsSummaryPageModule'), { needsClient: true }),
  '/clients-notes': page('trainer', async () => (await import('./notes/clients-notes.page')).ClientsNotesPageModule, {
    needsClient: true,
  }),
  '/clients-events': page('trainer', unbuilt('ClientsEventsPageModule'), { needsClient: true }),
  '/clients-family-account': page('trainer', unbuilt('ClientsFamilyAccountPageModule'), { needsClient: true }),
  '/clients-onsite-check-in': page('trainer', unbuilt('ClientsOnsiteCheckInPageModule'), {
    needsClient: true,
    permissions: [Trainer.KIOSK_PERMISSION],
  }),
  '/clients-payments': host('trainer', unbuilt('ClientsPaymentsPageModule'), { needsClient: true }),
  '/clients-services': host('trainer', unbuilt('ClientsServicesPageModule'), {
    needsClient: true,
    hiddenBy: Trainer.HIDE_CLIENT_SERVICES,
  }),
  '/setting-kiosk': page('trainer', unbuilt('SettingKioskModule'), { permissions: [Trainer.KIOSK_PERMISSION] }),
  '/setting-family-account': page('client', unbuilt('FamilyAccountModule')),
};

declare module '#core/page/pages' {
  interface Rooms {
    clientProfile: typeof routes;
  }
}
