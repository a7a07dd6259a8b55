import { Trainer } from '#core/models/account/trainer';
import { page, unbuilt } from '#core/page/pages';

export const routes = {
  '/messaging': page('both', unbuilt('MessagingPageModule'), { permissions: [Trainer.MESSAGING_PERMISSION] }),
  '/chat': page('trainer', unbuilt('TrainerChatModule')),
  '/client-chat': page('client', unbuilt('ClientChatModule')),
  '/clients-messaging': page('trainer', unbuilt('ClientsMessagingPageModule'), { needsClient: true }),
  '/clients-chat': page('trainer', unbuilt('ChatModule'), { needsClient: true }),
};

declare module '#core/page/pages' {
  interface Rooms {
    messaging: typeof routes;
  }
}
