import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/workout-planner': page('trainer', unbuilt('WorkoutPlannerPageModule')),
  '/client-workout-planner': page('client', unbuilt('ClientWorkoutPlannerPageModule')),
  '/others-workouts': page('client', unbuilt('OthersWorkoutsPageModule')),
};

declare module '#core/page/pages' {
  interface Rooms {
    workouts: typeof routes;
  }
}
