import { Component, inject, signal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { MessageSent } from '../data/sending';
import { injectSendToTrainer } from './send-to-trainer';

@Component({
  selector: 'app-new-message-to-trainer',
  imports: [Card, Field, Frame, TextDirective],
  template: `
    <app-frame title="Message trainer" action="Send" (confirm)="onSend()">
      <app-card>
        <app-field label="Enter your message below…" [isWrong]="isChecked() && !text().trim()">
          <textarea rows="5" [(text)]="text"></textarea>
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class NewMessageToTrainerComponent {
  readonly dialog = inject<DialogRef<MessageSent>>(DialogRef);

  private readonly send = injectSendToTrainer(this.dialog);
  protected readonly text = signal('');
  protected readonly isChecked = signal(false);

  constructor() {
    injectMayLeave(() => !!this.text());
  }

  protected async onSend(): Promise<void> {
    this.isChecked.set(true);
    if (this.text().trim()) await this.send({ text: this.text() });
  }
}
