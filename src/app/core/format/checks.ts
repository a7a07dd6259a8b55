export function isEmail(text: string): boolean {
  return /^[a-z\d+._-]+@[a-z\d.-]+\.[a-z]{2,}$/i.test(text);
}

export function isEmpty(value: unknown): boolean {
  return value === undefined || value === null || (typeof value === 'string' && !value.trim());
}

export function isNull(value: unknown): boolean {
  return value === undefined || value === null || ['', 'undefined', 'null', 'NULL'].includes(value as string);
}

export function isUnlimited(value: unknown): boolean {
  return parseInt(String(value), 10) === -1;
}

/*
 * The server sends flags in many forms. Which reader a field takes follows from what the field holds:
 *
 * | value             | toBoolean | isTrue | isSet | isNonZero |
 * | ----------------- | --------- | ------ | ----- | --------- |
 * | true, 1, "1"      | on        | on     | on    | on        |
 * | "on"              | on        | on     | on    |           |
 * | "true"            | on        |        | on    |           |
 * | "1.5"             |           | on     | on    | on        |
 * | 2, "4711"         |           |        | on    | on        |
 * | "yes", a date     |           |        | on    |           |
 * | "0.00"            |           |        | on    |           |
 * | "0", "false", ""  |           |        |       |           |
 *
 * - `toBoolean`: a switch, when a model converts it.
 * - `isTrue`: a switch in a raw record.
 * - `isSet`: something that is there or not: an id, a date, a text, or a flag that may hold one of them.
 * - `isNonZero`: an amount, a limit or a count that switches something on.
 *
 * A field of a model may be tested for truth as it is when the model takes it as 'flag' or 'set' (see `take`),
 * and one of a raw record after `withFlags`.
 */

export function toBoolean(value: unknown): boolean {
  return value === true || value === 1 || value === '1' || value === 'on' || value === 'true';
}

export function isTrue(value: unknown): boolean {
  return value === true || value === 'on' || parseInt(String(value), 10) === 1;
}

export function isSet(value: unknown): boolean {
  return !!value && value !== '0' && value !== 'false';
}

export function isNonZero(value: unknown): boolean {
  return !!Number(value);
}

export function toBit(value: unknown): 0 | 1 {
  return isTrue(value) ? 1 : 0;
}
