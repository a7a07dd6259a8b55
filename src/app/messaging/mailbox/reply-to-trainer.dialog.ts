/*
 * Lets a client answer a trainer's message. The form writes the subject and body back through
 * two-way bindings and edits the answer record in place, so on Send the payload is read from this
 * component's own fields. A complete form goes to the function from injectSendToTrainer, which
 * also closes this dialog after success.
 */
import { Component, inject, input, signal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { Message } from '#core/models/messaging/message';
import { Frame } from '#core/ui/layout/frame';
import { injectReveal } from '#core/ui/layout/reveal';
import { MessageSent } from '../data/sending';
import { answerPayload, newSessionAnswer } from '../data/session-answer';
import { EmailForm, isEmailComplete } from '../widgets/email-form.widget';
import { injectSendToTrainer } from './send-to-trainer';

@Component({
  selector: 'app-message-reply-to-trainer',
  imports: [EmailForm, Frame],
  template: `
    <app-frame title="New message" action="Send" (confirm)="onSend()">
      <app-email-form
        [(subject)]="subject"
        [(body)]="emailBody"
        [answer]="isRequest() ? answer : undefined"
        [isChecked]="isChecked()"
      />
    </app-frame>
  `,
})
export class MessageReplyToTrainerComponent {
  readonly message = input.required<Message>();
  readonly isRequest = input(false);
  readonly dialog = inject<DialogRef<MessageSent>>(DialogRef);

  private readonly reveal = injectReveal();
  private readonly send = injectSendToTrainer(this.dialog);
  protected readonly subject = signal('');
  protected readonly emailBody = signal('');
  protected readonly answer = newSessionAnswer();
  protected readonly isChecked = signal(false);

  constructor() {
    injectMayLeave(() => !!(this.subject() || this.emailBody()));
  }

  protected async onSend(): Promise<void> {
    // Set before the check: the form adds the has-error mark only once this is true, and reveal
    // looks for that class.
    this.isChecked.set(true);
    if (!isEmailComplete(this.subject(), this.emailBody(), this.answer)) return this.reveal('.has-error');
    // Spreading false adds nothing, so a message that is no session request goes out without
    // answer fields.
    await this.send({
      subject: this.subject(),
      text: this.emailBody(),
      message_answer_id: this.message().message_id,
      ...(this.isRequest() && answerPayload(this.answer)),
    });
  }
}
