/*
 * Asks for the current password and a new address, and sends both when the rules hold. The run
 * helper carries the request and its messages, and on success the dialog closes with the new
 * address. Whoever opened it can tell the outcomes apart by that result: cancelling closes it with
 * none.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { AppConstants } from '#core/base/app-constants';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { isEmail } from '#core/format/checks';
import { live } from '#core/state/live';
import { Field } from '#core/ui/form/field';
import { injectMarks, required, Rule } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Popup } from '#core/ui/layout/popup';
import { UserService } from '#session/data/user.service';
import { Password } from '#sign-in/widgets/password.widget';

/**
 * The address is trimmed before the check just as it is before sending, so one typed with a space
 * at its end is accepted and goes out without it.
 */
const RULES: readonly Rule<{ email: string; password: string }>[] = [
  required('password'),
  required('email'),
  { field: 'email', isBroken: ({ email }) => !isEmail(email.trim()), message: AppConstants.INVALID_EMAIL_MESSAGE },
];

/** Changes the address that a trainer signs in with, which takes the current password. */
@Component({
  selector: 'app-settings-profile-email-component',
  imports: [Field, IonButton, Password, Popup, TextDirective],
  template: `
    <app-popup title="Change email">
      <app-password
        label="Enter current password"
        [isWrong]="marks.wrong().has('password')"
        [(value)]="form.password"
      />
      <app-field label="Enter new email address" [isWrong]="marks.wrong().has('email')">
        <input type="email" autocapitalize="off" [(text)]="form.email" />
      </app-field>
      <ion-button foot fill="outline" (click)="dialog.close()">Cancel</ion-button>
      <ion-button foot (click)="onSave()">Save</ion-button>
    </app-popup>
  `,
})
export class ChangeEmailComponent {
  /**
   * The result type is a contract with the opener, which reads the email from it to update its own
   * record.
   */
  readonly dialog = inject<DialogRef<{ readonly email: string }>>(DialogRef);
  private readonly userService = inject(UserService);
  private readonly run = injectRun();

  protected readonly form = live({ email: '', password: '' });
  protected readonly marks = injectMarks(RULES);

  protected onSave(): void {
    if (!this.marks.check(this.form)) return;
    // Trimmed once and used for both the request and the result, so the opener shows exactly the
    // address that was sent. The password goes out as typed, since spaces can be part of it.
    const email = this.form.email.trim();
    void this.run({
      send: () => this.userService.updateEmail(email, this.form.password),
      expect: 'success',
      done: 'Your new email has been saved',
      // An empty error text would tell the user nothing, so the general message takes its place.
      refused: (error) => error || 'Unable to change email',
      next: () => this.dialog.close({ email }),
    });
  }
}
