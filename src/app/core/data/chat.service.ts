import { effect, Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { ChatAction, ChatIdentity } from '../models/messaging/chat';
import { User } from '../models/account/user';
import { ApiService } from '../remote/api.service';
import { ChatBox, ChatSession, Conversation, Inbox, loadTalk, PushRegistration, TalkLibrary } from './talk';

/** Chats run on TalkJS. The server only supplies the signed-in user's chat identity. */
@Service()
export class ChatService extends ApiService {
  private current: ChatSession | undefined;
  /** The session token of the user who is connected. */
  private owner: string | null = null;
  private device: PushRegistration | undefined;
  /** How many inboxes and chat boxes were built. */
  private views = 0;

  constructor() {
    super();
    effect(() => {
      if (this.storage.getToken() !== this.owner) void this.leave();
    });
  }

  getClientChatData = (filters: { trainer_id?: string; is_owner?: 0 } = {}) =>
    this.hapiGet<ChatIdentity>(ChatAction.GET_CLIENT_CHAT_DATA, filters);
  getTrainerChatData = () => this.hapiGet<ChatIdentity>(ChatAction.GET_TRAINER_CHAT_DATA);
  getTrainerChatDataByClientId = (client_id: string) =>
    this.hapiGet<ChatIdentity>(ChatAction.GET_TRAINER_CHAT_DATA, { client_id });

  get session(): ChatSession | undefined {
    return this.current;
  }

  /** Ends the previous session too, which would otherwise stay connected. */
  set session(session: ChatSession | undefined) {
    this.current?.destroy();
    this.current = session;
    this.owner = this.storage.getToken();
  }

  /** Connects the signed-in user. Undefined when the business has no chat or the provider is unreachable. */
  async createSession(): Promise<ChatSession | undefined> {
    const [token, views] = [this.storage.getToken(), this.views];
    const reply = await (this.storage.isClientApp() ? this.getClientChatData() : this.getTrainerChatData());
    const identity = reply?.data;
    const talk = identity?.appId && (await loadTalk());
    // Do not connect a user who signed out in the meantime, nor end the session of a chat page that opened since.
    if (!talk || token !== this.storage.getToken() || views !== this.views) return undefined;
    return this.connect(talk, identity);
  }

  /** Builds it on a new session; the caller mounts it. Undefined when there is no chat, or `signal` has aborted. */
  async createInboxOrChatBox(
    identity: ChatIdentity,
    { inbox, signal }: { inbox?: boolean; signal?: AbortSignal } = {},
  ): Promise<Inbox | ChatBox | undefined> {
    const token = this.storage.getToken();
    const talk = identity.appId && identity.currentUser && (await loadTalk());
    if (!talk || signal?.aborted || token !== this.storage.getToken()) return undefined;
    this.views++;
    const session = this.connect(talk, identity);
    if (!inbox) return session.createChatbox(conversationOf(talk, session, identity));
    return session.createInbox(identity.receiver ? { selected: conversationOf(talk, session, identity) } : {});
  }

  /** The conversation with the identity's receiver, in the current session. */
  async getConversation(identity: ChatIdentity): Promise<Conversation | undefined> {
    const talk = await loadTalk();
    return talk && this.current && conversationOf(talk, this.current, identity);
  }

  private connect(talk: TalkLibrary, { appId = '', currentUser, token }: ChatIdentity): ChatSession {
    const session = new talk.Session({ appId, me: new talk.User(currentUser), signature: token });
    this.session = session;
    void this.registerDevice(session);
    return session;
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

function conversationOf(
  talk: TalkLibrary,
  session: ChatSession,
  { currentUser, receiver }: ChatIdentity,
): Conversation {
  const me = new talk.User(currentUser);
  const other = receiver && new talk.User(receiver);
  const conversation = session.getOrCreateConversation(talk.oneOnOneId(me, other ?? me));
  conversation.setParticipant(me);
  if (other) conversation.setParticipant(other);
  return conversation;
}
