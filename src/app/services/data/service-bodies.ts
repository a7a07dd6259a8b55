import type { ServiceDiscount } from '#core/models/services/purchasing';

/** What memberships, packages and products all send. Each editor adds the members of its own kind. */
export interface TemplateBody {
  /** Missing for a new one. */
  readonly id?: string;
  readonly name: string;
  readonly allow_purchase: 0 | 1;
  readonly discounts_ids: readonly ServiceDiscount[] | null;
  readonly allow_limit_discount: number | null;
  readonly payment_category_id?: string | null;
  readonly service_category_id?: string | null;
}

/** Gives a service to a client. Each kind names its template, and adds members of its own. */
export interface AssignmentBody {
  readonly client_id: string;
  /** The template's values, as changed for this client. */
  readonly custom_fields: Readonly<Record<string, unknown>>;
}
