/*
 * Opens the right page for a catalogue item: its editor, or the list of clients who hold it. The
 * editor is chosen by the given type, because a new item does not exist yet, while the holders
 * page is chosen by the item's class.
 */
import { inject } from '@angular/core';
import { ClientFamilyService } from '#clients/data/client-family.service';
import { ServiceType } from '#core/data/service-cate.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { Membership } from '#core/models/services/membership';
import { Product } from '#core/models/services/product';
import { ServiceMembership } from '#core/models/services/service-membership';
import { ServicePackage } from '#core/models/services/service-package';
import { NavParamsService } from '#core/page/nav-params.service';
import { CatalogueItem } from '#core/state/slices/services';

/** The ways from a list of the catalogue to an item's editor and to its holders. */
export function injectOpenItem() {
  const familyService = inject(ClientFamilyService);
  const navParams = inject(NavParamsService);
  const run = injectRun();

  /** The editors preselect the family for sharing, so it must be there before they open. */
  async function withFamily(client: Client) {
    // A failed look-up gives a falsy result, which is passed on to the caller. An empty family
    // list is truthy and does not stop anything.
    const familyAccounts = await run.lookUp(() => familyService.getFamilyAccounts(client.id));
    // The family is added to a new Client, so the one passed in is not changed.
    return familyAccounts && Object.assign(new Client(client), { familyAccounts });
  }

  async function editor(type: ServiceType, item: CatalogueItem | undefined, given: Client | undefined, isNew: boolean) {
    // A product needs no family, and a client without an id has none to look up; both go on as
    // given.
    const client = given?.id && type !== 'product' ? await withFamily(given) : given;
    // Stops only when a client was given but the family could not be read. Without a client the
    // editor still opens.
    if (given && !client) return;
    // The editor gets a new model instance, so setting a field there does not alter the item in
    // the list.
    if (type === 'product') await navParams.open('/services-product', { product: new Product(item), client, isNew });
    else if (type === 'package')
      await navParams.open('/services-package', { package: new ServicePackage(item), client, isNew });
    else {
      // Without an item, the editor starts from an empty Membership rather than a
      // ServiceMembership.
      const membership = item ? new ServiceMembership(item) : new Membership();
      await navParams.open('/services-membership', { membership, client, isNew });
    }
  }

  // Unlike the editors, these pages get the item itself. Whatever is neither a product nor a
  // package is taken for a membership.
  function holders(item: CatalogueItem): void {
    if (item instanceof Product) void navParams.open('/services-product-actives', { product: item });
    else if (item instanceof ServicePackage) void navParams.open('/services-package-actives', { package: item });
    else void navParams.open('/services-membership-actives', { membership: item });
  }

  return { editor, holders };
}
