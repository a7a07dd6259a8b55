import { searchable, searchFormat } from '#core/format/string.service';
import { PlanName } from './plan-categories.widget';

/** The plans whose name holds the text, lowest rank first and otherwise as given. */
export function findPlans(plans: readonly PlanName[], text: string, rankOf: (id: string) => number): PlanName[] {
  const wanted = searchFormat(text);
  return plans.filter(({ name }) => searchable(name).includes(wanted)).sort((a, b) => rankOf(a.id) - rankOf(b.id));
}
