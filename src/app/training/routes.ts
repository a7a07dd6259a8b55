import type { Client } from '#core/models/clients/client';
import { Trainer } from '#core/models/account/trainer';
import { host, page } from '#core/page/pages';
import { PROFILE_PAGE } from '#core/page/profile-page';
import type { OpenedAssessment } from './assessments/editor/assessment.page';

const assessmentPage = () => import('./assessments/editor/assessment.page').then((m) => m.AssessmentPageModule);

export const routes = {
  '/tabs/more': page('client', () => import('./menu/training-menu.page').then((m) => m.OthersMenuPageModule)),
  '/client-nutrition-planner': page('client', () =>
    import('./nutrition/client-nutrition-planner.page').then((m) => m.ClientNutritionPlannerPageModule),
  ),
  '/others-nutritions': page('client', () =>
    import('./nutrition/others-nutritions.page').then((m) => m.OthersNutritionsPageModule),
  ),
  '/my-assessments': page('client', () =>
    import('./assessments/history/my-assessments.page').then((m) => m.MyAssessmentsPageModule),
  ),
  '/my-assessment': page<OpenedAssessment>('client', assessmentPage, { needs: ['assessment'] }),
  '/clients-training': host(
    'trainer',
    () => import('./client-training/clients-training.page').then((m) => m.ClientsTrainingPageModule),
    PROFILE_PAGE,
  ),
  // The segment only chooses the tab, so that the page above stays alive.
  '/clients-training/:action': page('trainer', async () => [{ path: '', children: [] }]),
  '/nutrition-planner': page(
    'trainer',
    () => import('./nutrition/nutrition-planner.page').then((m) => m.NutritionPlannerPageModule),
    { permissions: [Trainer.CLIENTS_PERMISSION] },
  ),
  '/client-assessments': page<{ readonly client?: Client } | undefined>(
    'trainer',
    () => import('./assessments/history/client-assessments.page').then((m) => m.ClientAssessmentsPageModule),
    {
      permissions: [Trainer.CLIENTS_PERMISSION],
    },
  ),
  '/assessment': page<OpenedAssessment>('trainer', assessmentPage, {
    needs: ['assessment'],
    permissions: [Trainer.CLIENTS_PERMISSION],
  }),
};

declare module '#core/page/pages' {
  interface Rooms {
    training: typeof routes;
  }
}
