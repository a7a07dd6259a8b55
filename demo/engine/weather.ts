/** How the service answers, to try the app on a poor network, or on servers that give their values in other forms. */
const ANSWERS = process.env['ANSWERS'] ?? '';

/** Each answer comes late, and the first reload after each change fails. */
export const IS_LATE = ANSWERS === 'late';

const isEmpty = (value: unknown) =>
  value === null || value === '' || (typeof value === 'object' && !Object.keys(value).length);

const isId = (value: unknown) => typeof value === 'string' && /^[1-9]\d{0,14}$/.test(value);

const FORMS: Readonly<Record<string, (value: unknown) => unknown>> = {
  /** Numbers and flags are texts, and an empty record is an empty list. */
  texts: (value) => (typeof value === 'number' ? String(value) : value && isEmpty(value) ? [] : value),
  /** Ids are numbers, and what is empty is null. */
  numbers: (value) => (isEmpty(value) ? null : isId(value) ? Number(value) : value),
  /** Empty members are left out. */
  sparse: (value) => (isEmpty(value) ? undefined : value),
};

export function inForm(result: unknown): unknown {
  const form = FORMS[ANSWERS];
  return form && result
    ? JSON.parse(JSON.stringify(result), (name, value: unknown) => (name ? form(value) : value))
    : result;
}
