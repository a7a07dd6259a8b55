/*
 * Maps the five document paths to their pages. Each page sits behind a dynamic import, so its code
 * is loaded only when its loader runs. The settings page also passes a required permission.
 */
import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';
import { PROFILE_PAGE } from '#core/page/profile-page';

export const routes = {
  '/clients-document-photos': page(
    'trainer',
    () => import('./client-uploads/clients-document-photos.page').then((m) => m.ClientsDocumentPhotosPageModule),
    PROFILE_PAGE,
  ),
  '/clients-vaccine-verification': page(
    'both',
    () => import('./vaccine/client-vaccine-verification.page').then((m) => m.ClientVaccineVerificationModule),
    PROFILE_PAGE,
  ),
  '/setting-shared-documents': page(
    'trainer',
    () => import('./business-documents/setting-shared-documents.page').then((m) => m.SettingSharedDocumentsPageModule),
    {
      permissions: [Trainer.SETTINGS_PERMISSION],
    },
  ),
  '/shared-documents': page('client', () =>
    import('./shared-items/client-document-photos.page').then((m) => m.ClientDocumentPhotosPageModule),
  ),
  '/others-shared': page('client', () =>
    import('./shared-items/others-shared.page').then((m) => m.OthersSharedPageModule),
  ),
};

/**
 * Adds the type of this map to `Rooms`, so a path added to `routes` is known there without a
 * second edit. It has no effect at run time.
 */
declare module '#core/page/pages' {
  interface Rooms {
    documents: typeof routes;
  }
}
