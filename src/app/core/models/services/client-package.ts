/*
 * Models a package held by a client, on top of the fields of `Package`. The base constructor runs
 * first; then `take` reads the model itself, converts amounts and counts, and derives four
 * unlimited flags and a style. These derived fields are set once, so a later change of a count or
 * of `type` does not update them.
 */
import { Package } from './package';
import type { Client } from '../clients/client';
import { take } from '../record';
import { isUnlimitedCount, toDecimal } from '../value-parsers';

/** A package that a client holds. */
export class ClientPackage extends Package {
  declare package_id: string;
  declare client_id: string;
  declare client_name: string;
  declare package_name: string;
  declare package_description?: string | null;
  declare type: string;
  declare typeStyle: 'success' | 'danger' | 'energized';
  declare deleted: boolean;
  /** "yyyy-MM-dd HH:mm:ss". */
  declare created?: string;
  declare date_added?: string;
  /** "yyyy-MM-dd", or empty. */
  declare expiry_date?: string;
  /** "NULL" for none. */
  declare assigned_by_trainer_id?: string;

  declare owing: number;
  declare count_using_discount: number;
  declare subscription_discount: number;

  declare count_sessions_leave: number;
  declare count_classes_leave: number;
  declare sessionLeaveUnlimited: boolean;
  declare classLeaveUnlimited: boolean;
  declare package_count_sessions: number;
  declare package_count_classes: number;
  declare packageSessionUnlimited: boolean;
  declare packageClassUnlimited: boolean;

  /** Ids of the family members, as a list or as its JSON text. */
  declare share_with?: readonly string[] | string | null;
  declare share_with_account_name?: readonly string[];

  declare renew: boolean;
  /** HTML texts of the server about collecting payment on renewal. */
  declare renew_make_payment?: string;
  declare text_for_collect_pay_for_auto_renew?: string;

  /** Only in the list of a template's holders. */
  declare sessions?: string;
  declare classes?: string;
  declare client?: Client;

  /** Added by `getPackageClientsFormat`. */
  declare costStr?: string;
  declare durationStr?: string;

  constructor(record?: object | null) {
    super(record);
    // Without a record nothing below is derived, so the flags and the style are not set here.
    if (!record) return;
    take<ClientPackage>(this, this, {
      owing: 'decimal',
      count_using_discount: 'decimal',
      subscription_discount: 'decimal',
      count_sessions_leave: 'decimal',
      count_classes_leave: 'decimal',
      package_count_sessions: 'decimal',
      package_count_classes: 'decimal',
      deleted: 'flag',
      renew: 'flag',
      // `take` assigns its results together at the end, so `this` still holds the count from
      // before the conversion above, possibly a text; hence the second `toDecimal`.
      sessionLeaveUnlimited: () => isUnlimitedCount(toDecimal(this.count_sessions_leave)),
      classLeaveUnlimited: () => isUnlimitedCount(toDecimal(this.count_classes_leave)),
      // A package count that comes out as 0 or otherwise falsy gives way to `count_sessions`: with
      // 0 and 10, the 10 is tested.
      packageSessionUnlimited: () => isUnlimitedCount(toDecimal(this.package_count_sessions) || this.count_sessions),
      packageClassUnlimited: () => isUnlimitedCount(toDecimal(this.package_count_classes) || this.count_classes),
      typeStyle: () => this.getTypeStyleByType(this.type),
    });
  }

  /**
   * A type that is none of the three, a missing one included, ends as 'energized'.
   */
  getTypeStyleByType(type: string): 'success' | 'danger' | 'energized' {
    if (type === Package.ACTIVE_TYPE) return 'success';
    return type === Package.PAUSED_TYPE || type === Package.CANCELLED_TYPE ? 'danger' : 'energized';
  }
}
