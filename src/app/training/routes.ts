import type { Client } from '#core/models/clients/client';
import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';
import type { OpenedAssessment } from './assessments/editor/assessment.page';

const assessmentPage = () => import('./assessments/editor/assessment.page').then((m) => m.AssessmentPageModule);

export const routes = {
  '/tabs/more': page('client', () => import('./menu/training-menu.page').then((m) => m.OthersMenuPageModule)),
  '/client-nutrition-planner': page('client', unbuilt('ClientNutritionPlannerPageModule')),
  '/others-nutritions': page('client', unbuilt('OthersNutritionsPageModule')),
  '/my-assessments': page('client', () =>
    import('./assessments/history/my-assessments.page').then((m) => m.MyAssessmentsPageModule),
  ),
  '/my-assessment': page<OpenedAssessment>('client', assessmentPage, { needs: ['assessment'] }),
  '/clients-training': page('trainer', unbuilt('ClientsTrainingPageModule'), { needsClient: true }),
  '/clients-training/:action': page('trainer', unbuilt('ClientsTrainingPageModule'), { needsClient: true }),
  '/nutrition-planner': page('trainer', unbuilt('NutritionPlannerPageModule')),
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
