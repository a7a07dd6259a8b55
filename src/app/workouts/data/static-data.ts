import { listOf } from '#core/format/lists';

/** The option lists of the second-generation library. Any of them may be missing. */
export interface StaticData {
  readonly qz_exercise?: {
    readonly qz_exercise_set_options?: readonly string[];
    /** By label, the field's key. */
    readonly qz_exercise_optional_fields?: Readonly<Record<string, string>>;
    readonly [fieldKey: string]: unknown;
  };
}

export const optionalFieldsOf = (data: StaticData) =>
  Object.entries(data.qz_exercise?.qz_exercise_optional_fields ?? {}).map(([name, value]) => ({ name, value }));

/** The names that may be chosen for an optional field. */
export function fieldOptionsOf(data: StaticData, key: string): readonly string[] {
  return listOf(data.qz_exercise?.[key]).map(String);
}

/** The names that an exercise has for an optional field. The server sends them as JSON text. */
export function chosenOptionsOf(exercise: object | undefined, key: string): readonly string[] {
  const stored = (exercise as Readonly<Record<string, unknown>> | undefined)?.[key];
  try {
    const names: unknown = typeof stored === 'string' ? JSON.parse(stored) : stored;
    return listOf(names).map(String);
  } catch {
    return [];
  }
}
