export enum ChatAction {
  GET_CLIENT_CHAT_DATA = 'get_client_chat_data',
  GET_TRAINER_CHAT_DATA = 'get_trainer_chat_data',
}

/** The signed-in user's chat identity. A business without chat has no `appId`. */
export interface ChatIdentity {
  readonly appId?: string;
  /** Attributes of the chat provider's user. */
  readonly currentUser: object;
  /** The other person, when the identity was asked for one conversation. */
  readonly receiver?: object;
  /** Authenticates the user to the provider. */
  readonly token: string;
}
