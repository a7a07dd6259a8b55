/*
 * Ties the messaging paths to their pages and to the kind of user each is for. The imports sit
 * inside functions, so a page's code is fetched when its function is called.
 */
import { Trainer } from '#core/models/account/trainer';
import { page } from '#core/page/pages';
import { PROFILE_PAGE } from '#core/page/profile-page';

export const routes = {
  '/messaging': page('both', () => import('./mailbox/messaging.page').then((m) => m.MessagingPageModule), {
    permissions: [Trainer.MESSAGING_PERMISSION],
  }),
  '/chat': page('trainer', () => import('./chat/trainer-chat.page').then((m) => m.TrainerChatModule)),
  '/client-chat': page('client', () => import('./chat/client-chat.page').then((m) => m.ClientChatModule)),
  '/clients-messaging': page(
    'trainer',
    () => import('./one-client/clients-messaging.page').then((m) => m.ClientsMessagingPageModule),
    PROFILE_PAGE,
  ),
  '/clients-chat': page('trainer', () => import('./chat/clients-chat.page').then((m) => m.ChatModule), PROFILE_PAGE),
};

/**
 * Declaration merging adds the type of these routes to Rooms, with no effect at run time.
 */
declare module '#core/page/pages' {
  interface Rooms {
    messaging: typeof routes;
  }
}
