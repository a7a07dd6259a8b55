import { Text } from '../../feedback/markup';
import { isTrue } from '../../format/checks';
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
  readonly parts: readonly (ShownRow<T> | string)[];
}

export interface Card<T> {
  readonly heading?: ShownRow<T>;
  readonly rows: ShownRow<T>[];
}

/** The rows that show for a record, a card for each heading. A hidden heading hides its card. */
export function cardsOf<T>(rows: Rows<T>, record: T): readonly Card<T>[] {
  let card: Card<T> = { rows: [] };
  const cards = [card];
  rows.forEach((row, index) => {
    if (row.kind !== 'heading') return void card.rows.push(...withChildren(row, record, `${index}`));
    card = { heading: show(row, record, `${index}`), rows: [] };
    if (isShown(row, record)) cards.push(card);
  });
  return cards.filter((each) => each.rows.length);
}

function withChildren<T>(row: SettingRow<T>, record: T, key: string): ShownRow<T>[] {
  if (!isShown(row, record)) return [];
  const shown = show(row, record, key);
  const children = shown.value ? (row.whileOn ?? []) : [];
  return [shown, ...children.flatMap((child, index) => withChildren(child, record, `${key}.${index}`))];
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

const isShown = <T>({ when }: SettingRow<T>, record: T) => !when || !!when(record);
