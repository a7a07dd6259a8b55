/*
 * Carries a client's personal details and the business's edit restrictions from a record, with the
 * names of the requests that read and save them.
 */
import { take } from '../record';

/** A client's personal details, and which of them the business has locked. */
export class PersonalInfo {
  static readonly GET_ENDPOINT = 'personal_info';
  static readonly SAVE_ENDPOINT = 'save_personal_info';

  declare goals?: string;
  declare injuries?: string;
  declare medical_conditions?: string;
  declare plan?: string;
  declare nutrition?: string;
  declare email?: string;
  declare first?: string;
  declare last?: string;
  declare birthday?: string;
  declare address?: string;
  declare phone1?: string;
  declare phone2?: string;
  declare emergency_contact?: string;
  declare client_custom_fields?: Readonly<Record<string, { readonly label: string; readonly value: string }>>;
  declare restrict_edition?: Readonly<
    Partial<Record<'restrict_edit_personal_info' | 'restrict_edit_my_profile' | 'restrict_edit_pay_method', unknown>>
  >;

  /**
   * No converters are listed, unlike in `Client`. The entries of `restrict_edition` are typed
   * unknown, so whoever reads them has to interpret them.
   */
  constructor(record?: object | null) {
    take(this, record);
  }
}
