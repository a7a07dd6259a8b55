/*
 * Builds the function with which a client's dialog sends to the trainer. The services are injected
 * when the builder is called, so that call needs an injection context such as a field initializer.
 * The returned function needs none and can run later from a click handler.
 */
import { inject } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { StateService } from '#core/state/state.service';
import { EmailPayload, MessageService } from '../data/message.service';
import { MESSAGE_SENT, MessageSent, SEND_TEXTS } from '../data/sending';

/** Sends a client's message, and closes its dialog once it is out. */
export function injectSendToTrainer(dialog: DialogRef<MessageSent>) {
  const messageService = inject(MessageService);
  const { sent } = inject(StateService).messagingState;
  const run = injectRun();
  return (payload: Omit<EmailPayload, 'mode'>) =>
    run({
      once: ['message to trainer'],
      send: () => messageService.sendEmail({ mode: 'clients', ...payload }),
      expect: 'success',
      done: SEND_TEXTS.done,
      refused: SEND_TEXTS.refused,
      stale: [sent],
      next: () => dialog.close(MESSAGE_SENT),
    });
}
