import { isSameId } from '#core/base/records-by-id';
import { listOf } from '#core/format/lists';
import { Country } from '#core/models/account/country';
import { User } from '#core/models/account/user';
import type { ProfileChoices } from '#core/models/account/user-profile';
import type { ProfileForm } from './profile';

export interface Entry {
  readonly id: string;
  readonly name: string;
}

/** The lists behind the pickers of the account page. */
export interface Lookups {
  readonly countries: readonly Country[];
  readonly currencies: readonly Entry[];
  readonly states: Readonly<Record<string, readonly string[]>>;
}

const entriesOf = (names: Readonly<Record<string, string>> | null | undefined): Entry[] =>
  Object.entries(names ?? {}).map(([id, name]) => ({ id, name }));

export const timezoneText = ({ id, name }: Entry) => `${id} (${name})`;

export function staticChoices({ timezones, date_format, measurements }: ProfileChoices, measurement: string) {
  return {
    timezones: Object.values(timezones ?? {}).flatMap((group) => entriesOf(group)),
    dateFormats: entriesOf(date_format),
    // The server identifies a system by its index. One that is stored by its name keeps it, to show as selected.
    measurements: listOf(measurements).map((name, index) => ({
      id: name === measurement ? name : String(index),
      name,
    })),
  };
}

/** Several countries share the code of the USA. */
export function countryOfPhoneCode(countries: readonly Country[], code: string): Country | undefined {
  const isUsa = String(code) === User.USA_PHONE_CODE;
  return countries.find(({ id, phone_code }) => (isUsa ? isSameId(id, User.USA_CODE) : isSameId(phone_code, code)));
}

/** The fields that change with the country. Its currency is taken only if the list has it. */
export function onCountryChange({ id, currency }: Country, { currencies, states }: Lookups): Partial<ProfileForm> {
  const state = isSameId(id, User.AUSTRALIA_CODE) && states[id]?.[0];
  return {
    country_id: id,
    ...(currencies.some((each) => each.id === currency) && { currency }),
    ...(state && { state }),
  };
}
