import { PageTable } from '#core/page/route-table';
import { routes as bookings } from '#bookings/routes';
import { routes as calendar } from '#calendar/routes';
import { routes as clientArea } from '#client-area/routes';
import { routes as clientProfile } from '#client-profile/routes';
import { routes as clientServices } from '#client-services/routes';
import { routes as clients } from '#clients/routes';
import { routes as dashboard } from '#dashboard/routes';
import { routes as directDebit } from '#direct-debit/routes';
import { routes as documents } from '#documents/routes';
import { routes as events } from '#events/routes';
import { routes as finances } from '#finances/routes';
import { routes as invoices } from '#invoices/routes';
import { routes as messaging } from '#messaging/routes';
import { routes as paymentMethods } from '#payment-methods/routes';
import { routes as services } from '#services/routes';
import { routes as settings } from '#settings/routes';
import { routes as signIn } from '#sign-in/routes';
import { routes as store } from '#store/routes';
import { routes as training } from '#training/routes';
import { routes as workouts } from '#workouts/routes';

export const ROOM_TABLES: readonly PageTable[] = [
  clients,
  documents,
  messaging,
  paymentMethods,
  workouts,
  calendar,
  events,
  services,
  clientServices,
  directDebit,
  bookings,
  invoices,
  training,
  finances,
  store,
  clientProfile,
  dashboard,
  clientArea,
  signIn,
  settings,
];

export const PAGES: PageTable = Object.fromEntries(ROOM_TABLES.flatMap((table) => Object.entries(table)));
