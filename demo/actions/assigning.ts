/*
 * Routes the requests by which a trainer assigns packages, memberships and products to clients,
 * previews recurring periods and lists current holders. The list of holders is one request with
 * three forms, and `mode` picks the form. Each assignment answers with the id of the record its
 * rule returns, under `success`.
 */
import { Membership } from '#core/models/services/membership';
import { Package } from '#core/models/services/package';
import { Product } from '#core/models/services/product';
import { Services } from '#core/models/services/services';
import { Room, trainer, when } from '../engine/action';
import { assignMembership, assignPackage, assignProduct, previewPeriods } from '../rules/services/assigning';
import { membershipHolders, packageHolders, productHolders } from '../rules/services/holders';

/**
 * Required for each assignment. The lists of holders name it together with the right for their own
 * kind of service.
 */
const ASSIGN = 'CLIENTS_PACKAGES_MEMBERSHIPS';

/** A trainer gives clients what is on offer, and sees who holds it. */
export const assigning: Room = {
  get: {
    [Membership.GENERATE_RECURRING_PERIODS_REQUEST]: trainer(({ body, business }) => previewPeriods(body, business)),
    [Services.GET_ACTIVCE_CLIENTS]: [
      when({ mode: 'packages' }, trainer(['PACKAGES', ASSIGN], packageHolders)),
      when({ mode: 'memberships' }, trainer(['MEMBERSHIPS', ASSIGN], membershipHolders)),
      when({ mode: 'products' }, trainer(['PRODUCTS', ASSIGN], productHolders)),
    ],
  },

  set: {
    [Package.ASSIGN_CLIENT_REQUEST]: trainer(ASSIGN, (call) => ({ success: assignPackage(call).id })),
    [Membership.ASSIGN_CLIENT_REQUEST]: trainer(ASSIGN, (call) => ({ success: assignMembership(call).id })),
    [Product.ASSIGN_CLIENT_REQUEST]: trainer(ASSIGN, (call) => ({ success: assignProduct(call).id })),
  },
};
