/*
 * Each entry ties a path to the group of users it is listed under, the state that may be handed to
 * the page, and a lazy import that loads the page's module only when it is wanted. The type
 * argument describes the hand-over for the compiler, while `needs` repeats the required keys as
 * values that exist at run time. That is why the optional `eventDisplay` is missing from `needs`.
 */
import { page } from '#core/page/pages';
import type { Event } from '#core/models/calendar/event';
import type { CheckInEvent } from './check-in/check-in.page';
import type { EditorHandOver } from './editor/opening';
import type { InfoBoxEvent } from '#calendar/widgets/event-info-box.widget';
import type { RowDisplay } from './reconcile/reconcile.page';

export const routes = {
  '/event': page<EditorHandOver>('trainer', () => import('./editor/event.page').then((m) => m.EventPageModule), {
    needs: [],
  }),
  '/event-check-in': page<{ event: CheckInEvent }>(
    'trainer',
    () => import('./check-in/check-in.page').then((m) => m.EventCheckInPageModule),
    { needs: ['event'] },
  ),
  '/event-reconcile': page<{ event: Event; eventDisplay?: RowDisplay }>(
    'trainer',
    () => import('./reconcile/reconcile.page').then((m) => m.EventReconcilePageModule),
    // Without permissions: the service may allow it for one event, to staff who hold none.
    { needs: ['event'] },
  ),
  '/event-info': page<{ event: InfoBoxEvent }>(
    'client',
    () => import('./info/event-info.page').then((m) => m.EventInfoPageModule),
    { needs: ['event'] },
  ),
};

/**
 * Declaration merging adds the paths and hand-over types to `Rooms` straight from `routes`, so a
 * new entry above needs no second declaration here.
 */
declare module '#core/page/pages' {
  interface Rooms {
    events: typeof routes;
  }
}
