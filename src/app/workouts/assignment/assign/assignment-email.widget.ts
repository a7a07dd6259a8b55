import { Component, effect, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { NamePipe } from '#core/ui/display/name.pipe';
import { Card } from '#core/ui/layout/card';
import { RichEditor } from '#core/ui/rich-text/rich-editor';
import { injectAssignmentEmail } from '../../data/assignment-email';
import { WorkoutService } from '../../data/workout.service';

/** The e-mail that goes out with an assigned workout: the default text, which the trainer may change. */
@Component({
  selector: 'app-assignment-email',
  imports: [Card, IonButton, NamePipe, RichEditor],
  template: `
    @if (isOn()) {
      @if (warning()) {
        <p class="notify notify-danger" [innerHTML]="warning() | name"></p>
      } @else if (isEdited()) {
        <app-card isPadded
          ><app-rich-editor label="Email" [text]="mail.text()" (textChange)="mail.type($event)"
        /></app-card>
      } @else {
        <div class="buttons padded">
          <ion-button fill="outline" (click)="isEdited.set(true)">Preview email</ion-button>
        </div>
      }
    }
  `,
})
export class AssignmentEmail {
  readonly isOn = input.required<boolean>();
  /** Who has no address. */
  readonly warning = input('');
  /** The plan whose PDF the server must prepare for the e-mail. */
  readonly pdfOf = input<string>();

  private readonly workoutService = inject(WorkoutService);
  protected readonly mail = injectAssignmentEmail();
  protected readonly isEdited = signal(false);

  constructor() {
    effect(() => {
      const id = this.isOn() && this.pdfOf();
      if (!id) return;
      // Only the request counts. Without a network the save that follows fails too, and says so.
      void fetch(this.workoutService.getQzWorkoutPdfUrl(id, 'save_pdf'), { mode: 'no-cors' }).catch(() => undefined);
    });
  }

  /** What the assignment's request says about the e-mail. Nothing when its text did not load: nothing is assigned then. */
  async members() {
    if (!this.isOn()) return {};
    const body = await this.mail.toSend();
    return body === undefined ? undefined : ({ 'workout-sendemail-preview': body, workout_email_use_body: 1 } as const);
  }
}
