/*
 * Builds the credentials for signing in to an account that is known except for its password. The
 * opener passes the account in and gets the result through the dialog: a sign-in record after a
 * submit with a password, or no value when the close button is pressed. The form's fields write
 * into signals, and a submit reads those signals, not the form element that the send event hands
 * over. The sign-in itself is left to whoever opened the dialog.
 */
import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '../../core/feedback/dialog.service';
import { UserSignIn } from '../../core/models/user-sign-in';
import { AvatarRandomComponent } from '../../core/ui/avatar';
import { Password } from './password.widget';
import { Remembered } from './remembered';
import { Submit } from './submit';

/** Asks for the password of a remembered account that has not saved it. */
@Component({
  selector: 'app-remember-login',
  imports: [AvatarRandomComponent, IonButton, IonCheckbox, IonIcon, Password, Submit],
  host: { class: 'ion-page' },
  template: `
    <header>
      <h2>Enter password</h2>
      <button class="close" aria-label="Close" (click)="dialog.close()">
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    </header>
    <div class="who">
      <app-avatar-random-component
        [src]="user().photo"
        [first]="user().first"
        [last]="user().last"
        [color]="user().avatar_color"
        [isClient]="user().isClient"
        [size]="64"
      />
      <strong>{{ user().fullName }}</strong>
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
      <ion-checkbox labelPlacement="end" [checked]="isSaved()" (ionChange)="isSaved.set($event.detail.checked)">
        Save password
      </ion-checkbox>
      <ion-button type="submit" expand="block">Sign in</ion-button>
    </form>
  `,
  styles: `
    :host {
      background: var(--surface);
    }

    h2 {
      margin: 0;
      padding: var(--space-4);
      font-size: var(--text-l);
      font-weight: 600;
    }

    .close {
      position: absolute;
      top: var(--space-1);
      right: var(--space-1);
      width: var(--touch);
      height: var(--touch);
      color: var(--ink-soft);
      font-size: 22px;
      background: none;
    }

    .who {
      display: grid;
      gap: var(--space-1);
      justify-items: center;
      padding: var(--space-2) var(--space-4);
      overflow-wrap: anywhere;
      text-align: center;
    }

    ion-checkbox {
      min-height: var(--touch);
      padding: 0 var(--space-4);
    }

    ion-button {
      margin: var(--space-3) var(--space-4) var(--space-4);
    }
  `,
})
export class RememberLoginComponent {
  /**
   * Required, so the opener must set it before the first render; reading a required input that has
   * no value throws.
   */
  readonly user = input.required<Remembered>();
  readonly dialog = inject<DialogRef<UserSignIn>>(DialogRef);

  protected readonly password = signal('');
  protected readonly isSaved = signal(false);
  /**
   * Holds back the error mark until the first submit. After that the mark follows the password
   * signal: it goes as soon as something is typed and returns when the field is emptied.
   */
  protected readonly isTried = signal(false);

  /**
   * Runs on a submit by button or Enter. An empty password keeps the dialog open and marks the
   * field.
   */
  protected onClose(): void {
    this.isTried.set(true);
    if (!this.password()) return;
    const { email } = this.user();
    // Without the tick the two flags are absent from the result instead of false. With it, the
    // result is email, password, rememberme: true and save_password: true.
    const saved = this.isSaved() ? { rememberme: true, save_password: true } : {};
    this.dialog.close({ email, password: this.password(), ...saved });
  }
}
