import { AppConstants } from '#core/base/app-constants';
import { Text } from '#core/format/markup';
import { isEmpty } from '#core/format/checks';
import { injectMarks } from '#core/ui/form/rules';

export interface Problem {
  readonly field: string;
  readonly message: Text;
}

/** A problem for each of these values that is blank, or an unticked box. */
export const missing = (values: Readonly<Record<string, unknown>>): Problem[] =>
  Object.entries(values)
    .filter(([, value]) => value === false || isEmpty(value))
    .map(([field]) => ({ field, message: AppConstants.ALL_FIELDS_REQUIRED_MESSAGE }));

/** The problems of the first stage that has any. */
export const firstFailing = (...stages: readonly Problem[][]): Problem[] => stages.find(({ length }) => length) ?? [];

/** `injectMarks` for a form whose fields depend on the country, the scheme or the business's own list. */
export function injectProblems(find: () => readonly Problem[]) {
  const marks = injectMarks<Record<string, unknown>>(() =>
    find().map((problem) => ({ ...problem, isBroken: () => find().some(({ field }) => field === problem.field) })),
  );
  return { ...marks, check: () => marks.check({}) };
}
