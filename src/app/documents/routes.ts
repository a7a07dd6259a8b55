import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/clients-document-photos': page('trainer', unbuilt('ClientsDocumentPhotosPageModule'), { needsClient: true }),
  '/clients-vaccine-verification': page('both', unbuilt('ClientVaccineVerificationModule'), { needsClient: true }),
  '/setting-shared-documents': page('trainer', unbuilt('SettingSharedDocumentsPageModule'), {
    permissions: [Trainer.SETTINGS_PERMISSION],
  }),
  '/shared-documents': page('client', unbuilt('ClientDocumentPhotosPageModule')),
  '/others-shared': page('client', unbuilt('OthersSharedPageModule')),
};

declare module '#core/page/pages' {
  interface Rooms {
    documents: typeof routes;
  }
}
