import { loadScript } from '../native/load-script';
import { Environment } from '../remote/environment';

/** What the app uses of TalkJS. */
export interface TalkLibrary {
  readonly ready: Promise<void>;
  readonly User: new (attributes: object) => object;
  readonly Session: new (options: { appId: string; me: object; signature: string }) => ChatSession;
  oneOnOneId(me: object, other: object): string;
}

/** How the provider reaches this phone. */
export interface PushRegistration {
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
  getOrCreateConversation(id: string): Conversation;
  createInbox(options: { selected?: Conversation }): Inbox;
  createChatbox(conversation: Conversation): ChatBox;
  /** Also removes the session's inboxes and chat boxes. */
  destroy(): void;
}

export interface Conversation {
  setParticipant(user: object): void;
}

export interface ChatBox {
  mount(element: HTMLElement): Promise<void>;
  select(conversation: Conversation): unknown;
}

export interface Inbox extends ChatBox {
  setFeedFilter(filter: { custom: Record<string, readonly ['==' | '!=', string]> }): void;
}

export async function loadTalk(): Promise<TalkLibrary | undefined> {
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
