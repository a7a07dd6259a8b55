import { Text } from '../../format/markup';

/** The fields of a record that take every value of the type `V`. */
export type FieldOf<T, V> = { [K in keyof T & string]-?: [V] extends [T[K]] ? K : never }[keyof T & string];

/** In place of a field, for a value that the record holds in another form: inverted, nested, in two fields. */
export interface Accessor<T, V> {
  readonly get: (record: T) => V;
  readonly set: (record: T, value: V) => void;
}

export type Source<T, V> = FieldOf<T, V> | Accessor<T, V>;

/** A function where it quotes the record. Bold pieces and links are written with `html`. */
export type Label<T> = Text | ((record: T) => Text);

export interface SelectOption<V> {
  readonly id: V;
  readonly name: Text;
}

export interface RowOptions<T> {
  /** Shown only while this holds. A hidden row keeps its value. */
  readonly when?: (record: T) => unknown;
  /** Disabled while this holds. */
  readonly off?: (record: T) => unknown;
  /** Behind an info icon, beside a heading, a switch or a control. */
  readonly tooltip?: Label<T>;
  /** For a table that is also shown read-only: the one mode in which this row shows. */
  readonly only?: 'edit' | 'read';
  /** What read-only mode shows in place of the value. */
  readonly readAs?: (record: T) => string;
  readonly isRequired?: boolean;
  /** A validation error, shown under the row while there is one. */
  readonly error?: (record: T) => string | false | undefined;
}

interface ValueOptions<T, V> extends RowOptions<T> {
  /** Runs after the user has changed the value and it is in the record: what else follows from it. */
  readonly changed?: (record: T, value: V) => void;
}

interface SwitchOptions<T, V> extends ValueOptions<T, V> {
  /** Rows under the switch, shown while it is on. */
  readonly whileOn?: Rows<T>;
}

interface GroupOptions<T> extends Pick<RowOptions<T>, 'when' | 'tooltip'> {
  /** Where the record says whether the group is open. Without it the group starts closed, and the renderer keeps track. */
  readonly isOpen?: Accessor<T, boolean>;
  /** A `toggle` row, rendered beside the group's label. */
  readonly toggle?: SettingRow<T>;
}

/** How a control looks. Each kind of row takes those that apply to it. */
export interface ControlOptions {
  readonly placeholder?: string;
  readonly prefix?: Text;
  readonly unit?: Text;
  readonly decimal?: boolean;
  readonly min?: number;
  readonly max?: number;
  readonly type?: 'text' | 'email' | 'tel' | 'url';
  /** More than one makes a text area. */
  readonly lines?: number;
  readonly maxLength?: number;
  readonly options?: readonly SelectOption<unknown>[];
}

type Kind = 'heading' | 'caption' | 'note' | 'slot' | 'inline' | 'group' | 'toggle' | 'link' | ControlKind;
type ControlKind = 'select' | 'number' | 'text' | 'date' | 'time' | 'rich';

/** A row as the renderer reads it. Made by `rowsFor`, which checks the types that are lost here. */
export interface SettingRow<T> extends RowOptions<T>, ControlOptions {
  readonly kind: Kind;
  readonly label: Label<T>;
  /** The key under which a validation error marks the row. */
  readonly field?: string;
  readonly get?: (record: T) => unknown;
  readonly set?: (record: T, value: unknown) => void;
  readonly open?: () => unknown;
  readonly whileOn?: Rows<T>;
  readonly parts?: readonly (SettingRow<T> | string)[];
}

export type Rows<T> = readonly SettingRow<T>[];

/** The kinds of rows, typed against the fields of a record: `const { toggle, number } = rowsFor<Settings>()`. */
export function rowsFor<T extends object>() {
  type Row = SettingRow<T>;
  type Options<V, K extends keyof ControlOptions = never> = ValueOptions<T, V> & Pick<ControlOptions, K>;

  function bound<V>(
    kind: Kind,
    source: string | Accessor<T, V>,
    label: Label<T>,
    options: ValueOptions<T, V> = {},
  ): Row {
    const { get, set } = typeof source === 'string' ? fieldAccessor<T, V>(source) : source;
    const write = (record: T, value: unknown) => {
      set(record, value as V);
      options.changed?.(record, value as V);
    };
    return { ...options, kind, label, field: typeof source === 'string' ? source : undefined, get, set: write };
  }

  return {
    /** Starts a new card, under this title if there is one. */
    heading: (label: Label<T> = '', options?: RowOptions<T>): Row => ({ ...options, kind: 'heading', label }),
    /** A bold line that introduces the rows below. */
    caption: (label: Label<T>, options?: RowOptions<T>): Row => ({ ...options, kind: 'caption', label }),
    note: (label: Label<T>, options?: RowOptions<T>): Row => ({ ...options, kind: 'note', label }),

    /** A row that shows and hides the rows under it. */
    group: (label: Label<T>, rows: Rows<T>, { isOpen, toggle, ...options }: GroupOptions<T> = {}): Row => ({
      ...(isOpen ? bound('group', isOpen, label, options) : { ...options, kind: 'group', label }),
      whileOn: rows,
      parts: toggle && [toggle],
    }),

    toggle: (source: Source<T, boolean>, label: Label<T>, options?: SwitchOptions<T, boolean>) =>
      bound('toggle', source, label, options),

    /**
     * A switch that is on while the field holds this value. It goes off when another of its group goes on; in a pair,
     * `otherwise` is the value that switching it off gives.
     */
    oneOf: <K extends keyof T & string>(
      field: K,
      value: T[K],
      label: Label<T>,
      { otherwise, ...options }: SwitchOptions<T, boolean> & { readonly otherwise?: T[K] } = {},
    ): Row => {
      const get = (record: T) => String(record[field]) === String(value);
      const set = (record: T, isOn: boolean) => void (record[field] = isOn ? value : (otherwise ?? value));
      return bound('toggle', { get, set }, label, options);
    },

    /** The record gets the option's `id` as it is, text or number. */
    select: <K extends keyof T & string>(
      field: K,
      label: Label<T>,
      choices: readonly SelectOption<T[K]>[],
      options?: Options<T[K]>,
    ): Row => ({ ...bound('select', field, label, options), options: choices }),

    /** An emptied field gives null. */
    number: (
      source: Source<T, number | null>,
      label: Label<T>,
      options?: Options<number | null, 'placeholder' | 'prefix' | 'unit' | 'decimal' | 'min' | 'max'>,
    ) => bound('number', source, label, options),

    text: (
      source: Source<T, string>,
      label: Label<T>,
      options?: Options<string, 'placeholder' | 'prefix' | 'type' | 'lines' | 'maxLength'>,
    ) => bound('text', source, label, options),

    /** "yyyy-MM-dd". */
    date: (source: Source<T, string>, label: Label<T>, options?: Options<string>) =>
      bound('date', source, label, options),
    /** "HH:mm". */
    time: (source: Source<T, string>, label: Label<T>, options?: Options<string>) =>
      bound('time', source, label, options),
    /** HTML with bold, italic, underline and links. */
    rich: (source: Source<T, string>, label: Label<T>, options?: Options<string, 'placeholder'>) =>
      bound('rich', source, label, options),

    /** Controls and words side by side under one label. The controls' own labels are for screen readers. */
    inline: (label: Label<T>, parts: readonly (Row | string)[], options?: RowOptions<T>): Row => ({
      ...options,
      kind: 'inline',
      label,
      parts,
    }),

    /** Opens a picker or a page, and shows what is chosen there: recipients, a country. */
    link: (
      label: Label<T>,
      open: () => unknown,
      { value, ...options }: RowOptions<T> & { readonly value?: (record: T) => string } = {},
    ): Row => ({ ...options, kind: 'link', label, open, get: value }),

    /** Anything else: the place of the page's `<ng-template appSlot="name">`. */
    slot: (name: string, options?: Pick<RowOptions<T>, 'when' | 'only'>): Row => ({
      ...options,
      kind: 'slot',
      label: name,
    }),
  };
}

function fieldAccessor<T, V>(field: string): Accessor<T, V> {
  return {
    get: (record) => (record as Record<string, V>)[field]!,
    set: (record, value) => void ((record as Record<string, V>)[field] = value),
  };
}
