import { inject } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { MessageService } from '../data/message.service';
import { MESSAGE_SENT, MessageSent, SEND_TEXTS } from '../data/sending';

type Payload = Omit<Parameters<MessageService['sendEmail']>[0], 'mode'>;

/** Sends a client's message, and closes its dialog once it is out. */
export function injectSendToTrainer(dialog: DialogRef<MessageSent>) {
  const messageService = inject(MessageService);
  const run = injectRun();
  return (payload: Payload) =>
    run({
      send: () => messageService.sendEmail({ mode: 'clients', ...payload }),
      expect: 'success',
      done: SEND_TEXTS.done,
      refused: SEND_TEXTS.refused,
      lost: SEND_TEXTS.refused,
      next: () => dialog.close(MESSAGE_SENT),
    });
}
