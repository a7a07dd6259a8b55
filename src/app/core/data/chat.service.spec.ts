/*
 * Drives ChatService from connecting to sign-out against a stubbed TalkJS whose session logs its
 * calls, so the order of the log is what gets checked.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { serve } from '../../../testing/service';
import { ChatAction } from '../models/messaging/chat';
import { User } from '../models/account/user';
import { StorageService } from '../storage/storage.service';
import { ChatService } from './chat.service';

afterEach(() => vi.unstubAllGlobals());

test('a sign-out ends the chat session and its notifications on this phone', async () => {
  const log: string[] = [];
  class Session {
    setPushRegistration = async () => log.push('notified');
    unsetPushRegistration = async () => log.push('not notified');
    destroy = () => log.push('left');
  }
  vi.stubGlobal('Talk', { ready: Promise.resolve(), User: class {}, Session });
  serve({ [ChatAction.GET_TRAINER_CHAT_DATA]: { appId: 'app', currentUser: {}, token: 'proof' } });
  TestBed.configureTestingModule({ providers: [provideIonicAngular()] });
  const storage = TestBed.inject(StorageService);
  storage.setToken('t1');
  // Without a stored push token registerDevice returns early, and neither notification entry would
  // be logged.
  await storage.set(User.PUSH_TOKEN, 'this phone');

  // Not awaited, because it can't finish until the load event of the script is dispatched below.
  void TestBed.inject(ChatService).createSession();
  const script = await vi.waitUntil(() => document.querySelector('script[src*=talkjs]'), 10_000);
  script.dispatchEvent(new Event('load'));
  await expect.poll(() => log).toEqual(['notified']);
  // The token still equals the session's owner here, so the effect must not end the session.
  TestBed.tick();

  storage.clearNativeStorage();
  TestBed.tick();
  // The device is unregistered before the session is destroyed, as leave awaits the first.
  await expect.poll(() => log).toEqual(['notified', 'not notified', 'left']);
});
