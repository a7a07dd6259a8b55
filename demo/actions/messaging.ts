import { ChatAction } from '#core/models/messaging/chat';
import { client, Room, trainer } from '../engine/action';

export const messaging: Room = {
  get: {
    /** No application id: the chat's provider is not part of a demonstration. */
    [ChatAction.GET_CLIENT_CHAT_DATA]: client(() => ({})),
    [ChatAction.GET_TRAINER_CHAT_DATA]: trainer(() => ({})),
  },
};
