import { isMainAccount } from '#clients/widgets/pick-clients';
import '#clients/widgets/client-selection.dialog';
import '#clients/widgets/client-single-selection.dialog';
import '#clients/widgets/select-client.dialog';
import { isUrlValid } from '#core/format/links';
import { ClientPackage } from '#core/models/services/client-package';
import { Membership } from '#core/models/services/membership';
import { MembershipPaymentPeriod } from '#core/models/services/membership-payment-period';
import { Product } from '#core/models/services/product';
import { Services } from '#core/models/services/services';
import { ClientAreaSettings } from '#core/models/settings/client-area-settings';
import '#core/native/camera.service';
import { injectDraft } from '#core/feedback/draft';
import { injectHandOver } from '#core/page/hand-over';
import { injectManagedClient } from '#core/data/managed-client';
import '#core/ui/display/facts';
import '#core/ui/display/list-row';
import '#core/ui/display/markup.pipe';
import '#core/ui/display/picture';
import '#core/ui/display/rich-html.directive';
import '#core/ui/form/choice';
import '#core/ui/form/date-control';
import '#core/ui/form/number-control';
import '#core/ui/form/read-row';
import { injectMarks } from '#core/ui/form/rules';
import '#core/ui/form/switch';
import '#core/ui/form/tap-row';
import '#core/ui/form/text-area-content-height.directive';
import '#core/ui/layout/card';
import '#core/ui/layout/link-menu';
import '#core/ui/layout/popup';
import '#core/ui/layout/tabs';
import '#core/ui/lists/loaded';
import '#core/ui/lists/search';
import '#documents/widgets/document-row.widget';
import { injectCurrency } from '#payments/data/currency';

/**
 * Code that dozens of pages share, kept in the second bundle: otherwise each of these files would be a request of its
 * own. They are listed because the bundler drops imports that are not used.
 * @public
 */
export const COMMON = [
  ClientAreaSettings,
  ClientPackage,
  injectCurrency,
  injectDraft,
  injectHandOver,
  injectManagedClient,
  injectMarks,
  isMainAccount,
  isUrlValid,
  Membership,
  MembershipPaymentPeriod,
  Product,
  Services,
];
