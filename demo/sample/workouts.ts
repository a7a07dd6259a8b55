import type { Db } from '../records/db';

const PLANS = {
  Beginners: ['First steps', 'Gentle core', 'Walk and stretch', 'Chair strength', 'Balance basics', 'Easy intervals'],
  Strength: ['Push day', 'Pull day', 'Leg day', 'Kettlebell circuit', 'Barbell basics', 'Heavy singles'],
  '': ['Travel workout', 'Hill sprints', 'Mobility & breath', 'Rowing ladder'],
};

/** The library of workout plans, half of them of the second generation. */
export function addWorkouts(db: Db): void {
  for (const [category, names] of Object.entries(PLANS)) {
    const service_category_id = db.service_categories.find({ service: 'workout', name: category })?.id ?? '';
    names.forEach((name, index) => db.workouts.add({ name, is_qz_workout: index % 2 ? 1 : 0, service_category_id }));
  }
}
