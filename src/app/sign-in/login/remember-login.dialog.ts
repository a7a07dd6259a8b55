import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogRef } from '#core/feedback/dialog.service';
import { UserSignIn } from '#core/models/account/user-sign-in';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Popup } from '#core/ui/layout/popup';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Tick } from '#core/ui/form/tick';
import { Password } from '../widgets/password.widget';
import { Remembered } from '../data/remembered';
import { Submit } from '../widgets/submit.widget';

/** Asks for the password of a remembered account that has not saved it. */
@Component({
  selector: 'app-remember-login',
  imports: [AvatarRandomComponent, IonButton, Password, PlainPipe, Popup, Submit, Tick],
  template: `
    <app-popup title="Enter password">
      <div>
        <app-avatar-random-component
          [src]="user().photo"
          [first]="user().first"
          [last]="user().last"
          [color]="user().avatar_color"
          [isClient]="user().isClient"
          [size]="64"
        />
        <strong>{{ user().fullName | plain }}</strong>
        <span class="text-soft">Email: {{ user().email }}</span>
      </div>
      <form (send)="onClose()">
        <!-- Tells a password manager whose password this is. -->
        <input
          class="only-read"
          name="email"
          autocomplete="username"
          tabindex="-1"
          aria-hidden="true"
          readonly
          [value]="user().email"
        />
        <app-password label="Password" [isWrong]="isTried() && !password()" [(value)]="password" />
        <app-tick label="Save password" [(checked)]="isSaved" />
        <ion-button type="submit" expand="block">Sign in</ion-button>
      </form>
    </app-popup>
  `,
  styles: `
    div {
      display: grid;
      gap: var(--space-1);
      justify-items: center;
      text-align: center;
    }

    ion-button {
      margin: var(--space-3) 0 0;
    }
  `,
})
export class RememberLoginComponent {
  readonly user = input.required<Remembered>();
  readonly dialog = inject<DialogRef<UserSignIn>>(DialogRef);

  protected readonly password = signal('');
  protected readonly isSaved = signal(false);
  protected readonly isTried = signal(false);

  protected onClose(): void {
    this.isTried.set(true);
    if (!this.password()) return;
    const { email } = this.user();
    const saved = this.isSaved() ? { rememberme: true, save_password: true } : {};
    this.dialog.close({ email, password: this.password(), ...saved });
  }
}
