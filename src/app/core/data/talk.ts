import { loadScript } from '../native/load-script';
import { Environment } from '../base/environment';

/** What the app uses of TalkJS. */
export interface TalkLibrary {
  readonly ready: PromiseLike<unknown>;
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

/** What TalkJS's loading snippet puts into `window.Talk`: the script calls the queued callbacks once it is ready. */
function placeholder() {
  const waiting: unknown[][] = [];
  const then = (use: unknown) => new Promise((resolve, reject) => waiting.push([use, resolve, reject]));
  return { v: 3, ready: { then, catch: () => new Promise(() => undefined), c: waiting } };
}

export async function loadTalk(): Promise<TalkLibrary | undefined> {
  const host = window as { Talk?: unknown };
  host.Talk ??= placeholder();
  try {
    await loadScript(Environment.TALKJS_SCRIPT_URL);
    await (host.Talk as TalkLibrary).ready;
    return host.Talk as TalkLibrary;
  } catch (error) {
    console.warn('The chat is not available', error);
    return undefined;
  }
}
