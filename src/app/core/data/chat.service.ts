import { effect, Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { ChatAction, ChatIdentity } from '../models/messaging/chat';
import { User } from '../models/account/user';
import { loadScript } from '../native/load-script';
import { ApiService } from '../remote/api.service';
import { Environment } from '../remote/environment';

/** What the app uses of TalkJS. */
interface TalkLibrary {
  readonly ready: Promise<void>;
  readonly User: new (attributes: object) => object;
  readonly Session: new (options: { appId: string; me: object; signature: string }) => ChatSession;
}

/** How the provider reaches this phone. */
interface PushRegistration {
  readonly provider: 'apns' | 'fcm';
  readonly pushRegistrationId: string;
}

export interface ChatSession {
  /** Emits the unread conversations immediately and on every change. */
  readonly unreads: {
    onChange(tell: (conversations: readonly unknown[]) => void): { unsubscribe(): void };
  };
  setPushRegistration(device: PushRegistration): Promise<void>;
  unsetPushRegistration(device: PushRegistration): Promise<void>;
  destroy(): void;
}

/** Chats run on TalkJS. The server only says as whom the signed-in person takes part. */
@Service()
export class ChatService extends ApiService {
  private current: ChatSession | undefined;
  /** The session token of the user who is connected. */
  private owner: string | null = null;
  private device: PushRegistration | undefined;

  constructor() {
    super();
    effect(() => {
      if (this.storage.getToken() !== this.owner) void this.leave();
    });
  }

  getClientChatData = () => this.hapiGet<ChatIdentity>(ChatAction.GET_CLIENT_CHAT_DATA);
  getTrainerChatData = () => this.hapiGet<ChatIdentity>(ChatAction.GET_TRAINER_CHAT_DATA);

  get session(): ChatSession | undefined {
    return this.current;
  }

  /** Otherwise the previous session would stay connected. */
  set session(session: ChatSession | undefined) {
    this.current?.destroy();
    this.current = session;
    this.owner = this.storage.getToken();
  }

  /** Connects the signed-in user. Undefined when the business has no chat or the provider is unreachable. */
  async createSession(): Promise<ChatSession | undefined> {
    const token = this.storage.getToken();
    const reply = await (this.storage.isClientApp() ? this.getClientChatData() : this.getTrainerChatData());
    const { appId, currentUser = {}, token: signature = '' } = reply?.data ?? {};
    const talk = appId && (await loadTalk());
    // Do not connect a user who signed out in the meantime.
    if (!talk || token !== this.storage.getToken()) return undefined;
    this.session = new talk.Session({ appId, me: new talk.User(currentUser), signature });
    void this.registerDevice(this.session);
    return this.session;
  }

  /** Lets messages arrive as notifications. */
  private async registerDevice(session: ChatSession): Promise<void> {
    const pushRegistrationId = await this.storage.get<string>(User.PUSH_TOKEN);
    if (!pushRegistrationId) return;
    this.device = { provider: Capacitor.getPlatform() === 'ios' ? 'apns' : 'fcm', pushRegistrationId };
    await session
      .setPushRegistration(this.device)
      .catch((error: unknown) => console.warn('The chat will not notify this device', error));
  }

  /** Unregisters the device, so that its next user gets no messages of this one. */
  private async leave(): Promise<void> {
    const { current, device } = this;
    this.current = this.device = undefined;
    if (device) {
      await current
        ?.unsetPushRegistration(device)
        .catch((error: unknown) => console.warn('The chat still notifies this device', error));
    }
    current?.destroy();
  }
}

async function loadTalk(): Promise<TalkLibrary | undefined> {
  try {
    await loadScript(Environment.TALKJS_SCRIPT_URL);
    const talk = (window as { Talk?: TalkLibrary }).Talk;
    await talk?.ready;
    return talk;
  } catch (error) {
    console.warn('The chat is not available', error);
    return undefined;
  }
}
