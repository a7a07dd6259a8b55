import { Text } from '../../format/markup';
import { isTrue } from '../../format/checks';
import { plainText, withoutTags } from '../../format/plain-text';
import { Label, Rows, SettingRow } from './rows';

/** A row with everything that depends on the record worked out. */
export interface ShownRow<T> {
  readonly row: SettingRow<T>;
  /** Its place in the table, which stays the same while other rows come and go. */
  readonly key: string;
  readonly label: Text;
  readonly tooltip: string;
  readonly error: string;
  readonly value: unknown;
  readonly isOff: boolean;
  /** It shows while the row above it is on. */
  readonly isDependent?: boolean;
  readonly parts: readonly (ShownRow<T> | string)[];
}

type Mode = 'edit' | 'read';

export interface Card<T> {
  readonly heading?: ShownRow<T>;
  readonly rows: ShownRow<T>[];
}

/**
 * The rows that show for a record, a card for each heading. A hidden heading hides its card. `unfolded` has the keys of
 * the open groups whose state is not in the record.
 */
export function cardsOf<T>(
  rows: Rows<T>,
  record: T,
  mode: Mode = 'edit',
  unfolded: readonly string[] = [],
): readonly Card<T>[] {
  let card: Card<T> = { rows: [] };
  const cards = [card];
  rows.forEach((row, index) => {
    if (row.kind !== 'heading') return void card.rows.push(...withChildren(row, record, `${index}`, mode, unfolded));
    card = { heading: show(row, record, `${index}`), rows: [] };
    if (isShown(row, record, mode)) cards.push(card);
  });
  return cards.filter((each) => each.rows.length);
}

function withChildren<T>(
  row: SettingRow<T>,
  record: T,
  key: string,
  mode: Mode,
  unfolded: readonly string[],
): ShownRow<T>[] {
  if (!isShown(row, record, mode)) return [];
  const shown = {
    ...show(row, record, key),
    ...(row.kind === 'group' && !row.get && { value: unfolded.includes(key) }),
  };
  const children = shown.value ? (row.whileOn ?? []) : [];
  const below = children.flatMap((child, index) => withChildren(child, record, `${key}.${index}`, mode, unfolded));
  return [shown, ...below.map((child) => ({ ...child, isDependent: true }))];
}

function show<T>(row: SettingRow<T>, record: T, key: string, isParentOff = false): ShownRow<T> {
  const textOf = (label: Label<T> = '') => (typeof label === 'function' ? label(record) : label);
  const value = row.get?.(record);
  const isOff = isParentOff || !!row.off?.(record);
  return {
    row,
    key,
    label: textOf(row.label),
    tooltip: textOf(row.tooltip).toString(),
    error: row.error?.(record) || '',
    value: row.kind === 'toggle' ? isTrue(value) : value,
    isOff,
    parts: (row.parts ?? [])
      .filter((part) => typeof part === 'string' || isShown(part, record))
      .map((part) => (typeof part === 'string' ? part : show(part, record, key, isOff))),
  };
}

const isShown = <T>({ when, only }: SettingRow<T>, record: T, mode?: Mode) =>
  (!only || !mode || only === mode) && (!when || !!when(record));

/** A row's value in words, for read-only mode. */
export function readText<T>({ row, value, parts }: ShownRow<T>, record: T): string {
  if (row.readAs) return row.readAs(record);
  if (row.kind === 'toggle') return value ? 'Yes' : 'No';
  if (row.kind === 'inline')
    return parts.map((part) => (typeof part === 'string' ? part : readText(part, record))).join(' ');
  const text = String(value ?? '');
  if (row.kind === 'select') return plainText(row.options?.find(({ id }) => String(id) === text)?.name);
  if (row.kind === 'rich') return withoutTags(text);
  return text && [plainText(row.prefix), text, plainText(row.unit)].filter(Boolean).join(' ');
}
