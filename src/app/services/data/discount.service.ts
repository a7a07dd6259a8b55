/*
 * Sends the requests for discount codes: listing, details, saving, deleting, sorting, and linking
 * a code to a service. Most of them hand the reply on as it comes. The three that change a link go
 * through `setLink`, because their answer may be JSON text in which a refusal would otherwise stay
 * hidden; it is unpacked before the caller judges it.
 */
import { Service } from '@angular/core';
import { ServiceType } from '#core/data/service-cate.service';
import { Flag } from '#core/models/record';
import { DiscountAction } from '#core/models/services/promo-code';
import { ServiceDiscount } from '#core/models/services/purchasing';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

/** Numbers and flags may arrive as text. */
export interface Discount extends ServiceDiscount {
  readonly is_active?: Flag | string;
  readonly is_archived?: Flag | string;
  readonly redeemed?: number | string;
  readonly order?: number | string;
}

/**
 * Services that a code can apply to; the flag marks those for which it is selected.
 */
type Targets = readonly { readonly id: string; readonly is_selected?: Flag | string }[];

export interface DiscountDetails {
  readonly discount?: ServiceDiscount & {
    readonly enable_discount?: Flag | string;
    /** Uses per client; 0 is no limit. */
    readonly allow_limit_discount?: number | string | null;
    readonly start_date?: string | null;
    readonly end_date?: string | null;
  };
  readonly packages?: Targets;
  readonly memberships?: Targets;
  readonly products?: Targets;
}

interface OfService {
  /** Absent while the template is new. */
  readonly service_id?: string;
  readonly service_type: ServiceType;
}

type Link = OfService & { readonly discount_id: string };

type DiscountQuery = Partial<OfService> & { readonly all_items: 1; readonly mode?: 'menu_assign_discount' };

/** Switches are sent like checkboxes of a form: "on", or left out. */
interface DiscountBody extends Partial<
  Record<'enable_discount' | 'limit_discount_per_user' | 'allow_limit_date', string>
> {
  readonly id?: string;
  readonly name: string;
  readonly promocode: string;
  readonly discount: number | null;
  readonly type: string;
  readonly isGlobalDiscount: string;
  /** Only of a new discount. */
  readonly subscription_type?: string;
  /** Ids; a list without any is left out. */
  readonly packages?: readonly string[];
  readonly memberships?: readonly string[];
  readonly products?: readonly string[];
  readonly allow_limit_discount?: number;
  readonly discount_start_date?: string;
  readonly discount_end_date?: string;
}

/** The business's discount codes, and the services that they apply to. */
@Service()
export class DiscountService extends ApiService {
  getServicesDiscounts = (params: DiscountQuery = { all_items: 1 }) =>
    this.hapiGet<readonly Discount[]>(DiscountAction.SERVICES_DISCOUNTS, params);
  getDiscountDetails = (id: string) => this.hapiGet<DiscountDetails>(DiscountAction.SERVICE_DISCOUNT_DETAIL, { id });
  setServiceDiscount = (discount: DiscountBody) =>
    this.hapiSet<ApiActionResult>(DiscountAction.SERVICE_DISCOUNT, discount);
  deleteDiscount = (id: string) => this.hapiDelete(DiscountAction.SERVICE_DISCOUNT, id);
  /**
   * The position in the list becomes the order, counted from 0: ids 7 and 3 are sent as 7 with
   * order 0 and 3 with order 1. The caller therefore passes the codes already in the wanted order.
   */
  setDiscountOrder = (discounts: readonly { readonly id: string }[]) =>
    this.hapiSet<ApiActionResult>(DiscountAction.SERVICE_SORT_ORDER, {
      name: 'discounts',
      category_id: '0',
      data: discounts.map(({ id }, order) => ({ id, order })),
    });

  /**
   * The same request as the plain list, narrowed to one service. The fixed fields come after the
   * spread, so the service can't override them.
   */
  getDiscountsForService = (service: OfService) =>
    this.getServicesDiscounts({ ...service, all_items: 1, mode: 'menu_assign_discount' });
  assignDiscountForService = (link: Link) => this.setLink(DiscountAction.ASSIGN_DISCOUNT, link);
  unAssignDiscountForService = (link: Link) => this.setLink(DiscountAction.UNASSIGN_DISCOUNT, link);
  /**
   * `setLink` declares only a `Link`, but it sends the object whole, so `enable` goes along.
   */
  enableDiscountForService = (link: Link & { readonly enable: 0 | 1 }) =>
    this.setLink(DiscountAction.TOGGLE_DISCOUNT, link);

  /** These answer with a record or with its JSON text, which is parsed so that a refusal inside it is seen. */
  private async setLink(action: DiscountAction, link: Link) {
    const reply = await this.hapiSet(action, link);
    // Undefined here means that the answer was no JSON text of an object; it is then kept as it
    // came, be it a record or plain text such as "ok".
    const parsed = parseRecord(reply?.data);
    // A success that isn't text, such as true or an id as a number, gives nothing to show.
    const text = typeof parsed?.success === 'string' ? parsed.success : '';
    // The text {"success":"Added"} becomes a record with `success` and `text` both "Added", while
    // {"error":"Taken"} keeps its `error` and gets an empty `text`.
    const data: ApiActionResult & { readonly text?: string } = parsed ? { ...parsed, text } : (reply?.data ?? {});
    // A missing reply is passed on as it is; otherwise only `data` is replaced, and the rest of
    // the reply stays.
    return reply && { ...reply, data };
  }
}

function parseRecord(text: unknown): ApiActionResult | undefined {
  if (typeof text !== 'string') return undefined;
  try {
    const value: unknown = JSON.parse(text);
    // JSON such as 5 or null parses without an error but isn't a record, and null needs its own
    // check because its `typeof` is "object".
    return value && typeof value === 'object' ? value : undefined;
  } catch {
    // Plain text is a normal answer here, so failing to parse it is no error.
    return undefined;
  }
}
