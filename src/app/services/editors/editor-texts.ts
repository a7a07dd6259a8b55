import { ServiceType } from '#core/data/service-cate.service';

/** The toasts of the three editors. They are too irregular to be composed. */
export const EDITOR_TEXTS = {
  membership: {
    created: 'New membership has been created',
    updated: 'Membership has been updated',
    notSaved: 'Cannot save membership',
    removed: 'Membership successfully removed',
    notRemoved: 'Cannot remove membership',
    assigned: 'Successfully assigned membership to client',
    notAssigned: 'Unable to assign membership',
  },
  package: {
    created: 'New package has been created',
    updated: 'Package has been updated',
    notSaved: 'Cannot save package',
    removed: 'Package successfully removed',
    notRemoved: 'Cannot remove package',
    assigned: 'Successfully assigned package to client',
    notAssigned: 'Unable to assign package',
  },
  product: {
    created: 'New product has been created',
    updated: 'Product has been updated',
    notSaved: 'Unable to save product',
    removed: 'Product removed',
    notRemoved: 'Cannot remove product',
    assigned: 'Product assigned',
    notAssigned: 'Unable to assign product',
  },
} as const satisfies Record<ServiceType, object>;
