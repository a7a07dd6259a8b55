import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { live } from '#core/state/live';
import { LoaderService } from '#core/feedback/loader.service';
import { StateService } from '#core/state/state.service';
import { ServerPipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Tick } from '#core/ui/form/tick';
import { BrandFrame } from '../widgets/brand-frame.widget';
import { injectPasswordSignIn } from '../data/password-sign-in';
import { Password } from '../widgets/password.widget';
import { injectEntryLinks } from '../data/entry-links';
import { injectSingleSignOn } from './single-sign-on';
import { Submit } from '../widgets/submit.widget';

const EMPTY = { email: '', password: '', rememberme: true, save_password: false };

@Component({
  selector: 'app-authentication-login',
  imports: [BrandFrame, Field, IonButton, IonSpinner, Password, ServerPipe, Submit, TextDirective, Tick],
  templateUrl: './login.page.html',
  styles: `
    fieldset {
      margin: 0;
      padding: 0;
      border: 0;
    }

    app-password ion-button {
      --padding-top: 24px;
      --padding-end: var(--space-1);
      margin: 0;
      font-size: var(--text-s);
    }

    .aside {
      display: flex;
      align-items: center;
      justify-content: center;
      margin: 0;

      ion-button {
        --padding-start: var(--space-2);
        --padding-end: var(--space-2);
      }
    }

    .ticks {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-5);
      --inset: 0;
      padding: 0 var(--space-4);
    }

    ion-button.main {
      margin: var(--space-4);
    }
  `,
})
export class AuthenticationLoginPage {
  private readonly loader = inject(LoaderService);
  private readonly signIn = injectPasswordSignIn();
  protected readonly state = inject(StateService);
  protected readonly links = injectEntryLinks();
  protected readonly onSsoLogin = injectSingleSignOn();

  protected readonly loginForm = live({ ...EMPTY });
  protected readonly isError = signal(false);
  protected readonly serverError = signal('');

  protected async login(element: HTMLFormElement): Promise<void> {
    // A password manager may fill in the fields without an input event, so their values are read from the form.
    const typed = new FormData(element);
    this.loginForm.email = typed.get('email') as string;
    this.loginForm.password = typed.get('password') as string;
    const credentials = { ...this.loginForm };
    this.serverError.set('');
    this.isError.set(!credentials.email || !credentials.password);
    if (this.isError()) return;

    try {
      const refusal = await this.loader.hold(() => this.signIn(credentials), 'isLoading');
      if (refusal) this.serverError.set(refusal);
      else Object.assign(this.loginForm, EMPTY);
    } finally {
      this.loginForm.password = '';
    }
  }

  /** A brand with single sign-on also creates its accounts on that page. */
  protected signUp(): void {
    void (this.state.brand.isSsoLoginEnabled ? this.onSsoLogin() : this.links.gotoSignUp());
  }

  protected setRemember(isOn: boolean): void {
    this.loginForm.rememberme = isOn;
    if (!isOn) this.loginForm.save_password = false;
  }
}

export const AuthenticationLoginPageModule: Routes = [{ path: '', component: AuthenticationLoginPage }];
