import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { injectRun } from '#core/feedback/run';
import { NavParamsService } from '#core/page/nav-params.service';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { injectMarks, Rule } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { UserService } from '#session/data/user.service';
import { Submit } from '../widgets/submit.widget';

interface Form {
  name: string;
}

const RULES: readonly Rule<Form>[] = [
  { field: 'name', isBroken: ({ name }) => !name, message: 'Enter your Client Area name' },
];

/** In the app without a brand, a client names the client area before the password can be reset. */
@Component({
  selector: 'app-authentication-password-reset-client-area',
  imports: [Field, Frame, IonButton, Submit, TextDirective],
  template: `
    <app-frame
      title="Forgot your password?"
      action="Confirm client area name"
      [back]="gotoSignIn"
      (confirm)="onSubmit()"
    >
      <form class="card" (send)="onSubmit()">
        <app-field label="Client Area name" [isRequired]="true" [isWrong]="marks.wrong().has('name')">
          <input
            autocomplete="off"
            autocapitalize="off"
            spellcheck="false"
            [readOnly]="state.globalState.isLoading"
            [(text)]="form.name"
          />
        </app-field>
      </form>
      <ion-button expand="block" fill="clear" (click)="gotoSignIn()">Back to sign in</ion-button>
    </app-frame>
  `,
})
export class AuthenticationPasswordResetClientAreaPage {
  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly run = injectRun();
  private readonly userService = inject(UserService);
  protected readonly state = inject(StateService);
  protected readonly form = live<Form>({ name: '' });
  protected readonly marks = injectMarks(RULES);
  protected readonly gotoSignIn = () => this.navigation.navigateBack('/authentication-login');

  protected async onSubmit(): Promise<void> {
    if (!this.marks.check(this.form)) return;
    const clientArea = this.form.name.trim();
    await this.run({
      send: () => this.userService.getClientArea(clientArea),
      expect: 'success',
      busy: 'isLoading',
      done: null,
      next: () => this.navParams.open('/authentication-password-reset', undefined, { queryParams: { clientArea } }),
    });
  }
}

export const AuthenticationPasswordResetAreaPageModule: Routes = [
  { path: '', component: AuthenticationPasswordResetClientAreaPage },
];
