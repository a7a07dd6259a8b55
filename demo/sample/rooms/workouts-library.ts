import { assignPlan } from '../../rules/training/assignments';
import type { BaseSample } from '../base';

/** A plan of each generation with a superset and a circuit, and one of each that clients hold without a date. */
export function addWorkoutsLibrarySample({ db, clients: { eli, omar } }: BaseSample) {
  const plan = (name: string) => db.workouts.find({ name })!;
  for (const { id: plan_id } of [plan('Barbell basics'), plan('Heavy singles')]) {
    for (const { id: client_id } of [eli, omar]) assignPlan(db, { client_id, kind: 'workout', plan_id }, ['']);
  }
  return { legacyPlan: plan('Push day'), qzPlan: plan('Pull day') };
}
