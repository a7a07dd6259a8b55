import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';

/** The buttons to the library lie in the menu of the clients. */
const LIBRARY = { permissions: [Trainer.CLIENTS_PERMISSION] };

/**
 * Each page's code is imported only when its path is opened. The two library paths need the
 * permission in LIBRARY as well as the trainer role. The name of the :id segment must match the id
 * input of the listing page.
 */
export const routes = {
  '/client-workout-planner': page('client', () =>
    import('./assignment/client-planner/client-planner.page').then((m) => m.ClientWorkoutPlannerPageModule),
  ),
  '/workout-planner': page(
    'trainer',
    () => import('./library/planner/workout-planner.page').then((m) => m.WorkoutPlannerPageModule),
    LIBRARY,
  ),
  '/workout-planner/workouts-by-categories/:id': page(
    'trainer',
    () => import('./library/planner/plan-listing.page').then((m) => m.WorkoutPlanListingPageModule),
    LIBRARY,
  ),
  '/others-workouts': page('both', () =>
    import('./library/others-workouts.page').then((m) => m.OthersWorkoutsPageModule),
  ),
};

/**
 * Adds the paths above to the shared type of pages. It exists for the type checker alone and
 * follows the object by itself when a path is added.
 */
declare module '#core/page/pages' {
  interface Rooms {
    workouts: typeof routes;
  }
}
