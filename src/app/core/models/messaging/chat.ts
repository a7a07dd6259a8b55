export enum ChatAction {
  GET_CLIENT_CHAT_DATA = 'get_client_chat_data',
  GET_TRAINER_CHAT_DATA = 'get_trainer_chat_data',
}

/** As whom the signed-in person chats. A business without chat has no `appId`. */
export interface ChatIdentity {
  readonly appId?: string;
  /** Attributes of the chat provider's user. */
  readonly currentUser: object;
  /** The other person, when the identity was asked for one conversation. */
  readonly receiver?: object;
  /** Proves to the provider that it is this person. */
  readonly token: string;
}
