import { Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { StateService } from '#core/state/state.service';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Popup } from '#core/ui/layout/popup';
import { UserService } from '#session/data/user.service';

/** Asks for the signed-in trainer's password, which only the server judges. */
@Component({
  selector: 'app-setting-kiosk-prompt-component',
  imports: [Field, IonButton, PlainPipe, Popup, TextDirective],
  template: `
    <app-popup title="Enter password">
      <p>{{ user.first | plain }} {{ user.last | plain }} must enter their password to continue...</p>
      <app-field label="Password" isLabelHidden isRequired [isWrong]="isSubmitted() && !password()">
        <!-- A browser must not fill in a stored password: anybody may stand at the kiosk. -->
        <input type="password" placeholder="Enter password" autocomplete="new-password" [(text)]="password" />
      </app-field>
      <ion-button foot fill="outline" (click)="dialog.back()">Cancel</ion-button>
      <ion-button foot (click)="onSubmit()">Continue</ion-button>
    </app-popup>
  `,
})
export class KioskPromptComponent {
  readonly dialog = inject<DialogRef<{ readonly isConfirm: true }>>(DialogRef);

  private readonly run = injectRun();
  private readonly userService = inject(UserService);
  protected readonly user = inject(StateService).globalState.user;
  protected readonly password = signal('');
  protected readonly isSubmitted = signal(false);

  protected async onSubmit(): Promise<void> {
    this.isSubmitted.set(true);
    if (!this.password()) return;
    const outcome = await this.run.outcome({
      send: () => this.userService.checkTrainerPassword(this.password()),
      expect: 'success',
      done: null,
      refused: 'The password entered is incorrect. Please try again',
      next: () => this.dialog.close({ isConfirm: true }),
    });
    this.isSubmitted.set(false);
    if (outcome.is === 'refused') this.password.set('');
  }
}
