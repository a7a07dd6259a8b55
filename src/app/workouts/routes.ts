import { page } from '#core/page/pages';

export const routes = {
  '/client-workout-planner': page('client', () =>
    import('./assignment/client-planner/client-planner.page').then((m) => m.ClientWorkoutPlannerPageModule),
  ),
  '/workout-planner': page('trainer', () =>
    import('./library/planner/workout-planner.page').then((m) => m.WorkoutPlannerPageModule),
  ),
  '/workout-planner/workouts-by-categories/:id': page('trainer', () =>
    import('./library/planner/plan-listing.page').then((m) => m.WorkoutPlanListingPageModule),
  ),
  '/others-workouts': page('both', () =>
    import('./library/others-workouts.page').then((m) => m.OthersWorkoutsPageModule),
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    workouts: typeof routes;
  }
}
