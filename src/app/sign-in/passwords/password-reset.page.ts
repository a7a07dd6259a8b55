import { Component, inject, input } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { AppConstants } from '#core/base/app-constants';
import { injectRun } from '#core/feedback/run';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { injectMarks, Rule } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { PasswordReset } from '#session/data/account.service';
import { UserService } from '#session/data/user.service';
import { isEmail } from '#core/format/checks';
import { Submit } from '../widgets/submit.widget';

interface Form {
  email: string;
}

const RULES: readonly Rule<Form>[] = [
  { field: 'email', isBroken: ({ email }) => !email, message: 'Enter your email address' },
  { field: 'email', isBroken: ({ email }) => !isEmail(email.trim()), message: AppConstants.INVALID_EMAIL_MESSAGE },
];

/** Requests an e-mail with a link to set a new password. */
@Component({
  selector: 'app-authentication-password-reset',
  imports: [Field, Frame, IonButton, Submit, TextDirective],
  template: `
    <app-frame
      title="Forgot your password?"
      home="/authentication-login"
      action="Email me reset instructions"
      (confirm)="onSubmit()"
    >
      <p class="notify">Enter your email address below and we'll email you a password reset link.</p>
      <form class="card" (send)="onSubmit()">
        <app-field label="Email" [isRequired]="true" [isWrong]="marks.wrong().has('email')">
          <input
            inputmode="email"
            autocomplete="username"
            autocapitalize="off"
            spellcheck="false"
            [readOnly]="state.globalState.isLoading"
            [(text)]="form.email"
          />
        </app-field>
      </form>
      <ion-button expand="block" fill="clear" (click)="gotoSignIn()">Back to sign in</ion-button>
    </app-frame>
  `,
})
export class AuthenticationPasswordResetPage extends RouteEnterPage {
  /** The client area whose client has forgotten the password. */
  readonly clientArea = input<string>();

  private readonly navigation = inject(NavController);
  private readonly run = injectRun();
  private readonly userService = inject(UserService);
  protected readonly state = inject(StateService);
  protected readonly form = live<Form>({ email: '' });
  protected readonly marks = injectMarks(RULES);

  ngOnEnter(): void {
    this.form.email = '';
  }

  protected async onSubmit(): Promise<void> {
    if (!this.marks.check(this.form)) return;
    await this.run({
      send: () => this.userService.resetPassword({ email: this.form.email.trim(), ...this.account() }),
      expect: 'success',
      busy: 'isLoading',
      done: 'Sent. Please check your email and follow the instructions to reset your password, then try sign in again!',
      next: () => this.gotoSignIn(),
    });
  }

  protected gotoSignIn(): void {
    void this.navigation.navigateBack('/authentication-login');
  }

  /** Whose password it is. Trainers are known by their address alone. */
  private account(): Omit<PasswordReset, 'email'> {
    const { id, name: brand_name } = this.state.brand;
    if (this.clientArea()) return { sub: this.clientArea(), mode: 'clients' };
    return id ? { brand_name, mode: 'clients' } : {};
  }
}

export const AuthenticationPasswordResetPageModule: Routes = [{ path: '', component: AuthenticationPasswordResetPage }];
