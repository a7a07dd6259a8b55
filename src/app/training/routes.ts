import type { Client } from '#core/models/clients/client';
import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/tabs/more': page('client', () => import('./menu/training-menu.page').then((m) => m.OthersMenuPageModule)),
  '/client-nutrition-planner': page('client', unbuilt('ClientNutritionPlannerPageModule')),
  '/others-nutritions': page('client', unbuilt('OthersNutritionsPageModule')),
  '/my-assessments': page('client', unbuilt('MyAssessmentsPageModule')),
  '/my-assessment': page('client', unbuilt('AssessmentPageModule')),
  '/clients-training': page('trainer', unbuilt('ClientsTrainingPageModule'), { needsClient: true }),
  '/clients-training/:action': page('trainer', unbuilt('ClientsTrainingPageModule'), { needsClient: true }),
  '/nutrition-planner': page('trainer', unbuilt('NutritionPlannerPageModule')),
  '/client-assessments': page<{ readonly client?: Client } | undefined>(
    'trainer',
    unbuilt('ClientAssessmentsPageModule'),
    {
      permissions: [Trainer.CLIENTS_PERMISSION],
    },
  ),
  '/assessment': page('trainer', unbuilt('AssessmentPageModule'), { permissions: [Trainer.CLIENTS_PERMISSION] }),
};

declare module '#core/page/pages' {
  interface Rooms {
    training: typeof routes;
  }
}
