import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/workout-planner': page('trainer', unbuilt('WorkoutPlannerPageModule')),
  '/client-workout-planner': page('client', () => import('./assignment/client-planner/client-planner.page').then((m) => m.ClientWorkoutPlannerPageModule)),
  '/others-workouts': page('client', unbuilt('OthersWorkoutsPageModule')),
};

declare module '#core/page/pages' {
  interface Rooms {
    workouts: typeof routes;
  }
}
