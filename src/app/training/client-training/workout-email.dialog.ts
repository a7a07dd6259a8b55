/*
 * Asks whether to mail a workout plan to the client and lets the user change the text first. The
 * editor stays hidden until it is asked for, but the text is sent either way, starting out as
 * `emailTemplate`. The opener supplies the request as `send`.
 */
import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { Client } from '#core/models/clients/client';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { RichEditor } from '#core/ui/rich-text/rich-editor';

@Component({
  selector: 'app-workout-email-to-client-modal',
  imports: [Card, Frame, IonButton, PlainPipe, RichEditor],
  template: `
    <app-frame
      title="Email Workout to Client"
      action="Send Email"
      [whyOff]="emailContent() ? '' : 'Please enter the text of the email'"
      (confirm)="onSend()"
    >
      <p class="notify">
        Do you want to email this Workout Plan to {{ client().first | plain }}? It will be attached as a PDF document.
      </p>
      @if (isEditorShown()) {
        <app-card isPadded><app-rich-editor label="Email" [height]="250" [(text)]="emailContent" /></app-card>
      } @else {
        <div class="buttons padded">
          <ion-button fill="outline" (click)="isEditorShown.set(true)">Preview Email</ion-button>
        </div>
      }
    </app-frame>
  `,
})
export class WorkoutEmailToClientModalComponent {
  readonly client = input.required<Pick<Client, 'first'>>();
  /** HTML. */
  readonly emailTemplate = input.required<string>();
  /** The dialog stays open after a falsy result. */
  readonly send = input.required<(body: string) => Promise<unknown>>();
  readonly dialog = inject(DialogRef);

  protected readonly isEditorShown = signal(false);
  /**
   * Writable for the editor, yet set back to the template whenever that input changes. It also
   * reads the required input lazily; reading it while the fields initialize would throw.
   */
  protected readonly emailContent = linkedSignal(this.emailTemplate);

  constructor() {
    // True while the text differs from the template, so an edit that was taken back counts as no
    // change.
    injectMayLeave(() => this.emailContent() !== this.emailTemplate());
  }

  protected async onSend(): Promise<void> {
    if (await this.send()(this.emailContent())) this.dialog.close();
  }
}
