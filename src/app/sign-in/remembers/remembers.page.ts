import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { serverHtml } from '#core/format/server-html';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isSet } from '#core/format/checks';
import { listOf } from '#core/format/lists';
import { RememberedAccount } from '#core/models/account/remembered-account';
import { User } from '#core/models/account/user';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { UserService } from '#session/data/user.service';
import { BrandFrame } from '../widgets/brand-frame.widget';
import { injectPasswordSignIn } from '../data/password-sign-in';
import { RememberLoginComponent } from '../login/remember-login.dialog';
import { remembered, Remembered } from '../data/remembered';
import { injectEntryLinks } from '../data/entry-links';

/** The accounts that have signed in on this device, one tap away. */
@Component({
  selector: 'app-authentication-remembers',
  imports: [AvatarRandomComponent, BrandFrame, IonButton, IonIcon],
  template: `
    <app-brand-frame>
      <div class="card">
        @for (user of rememberedUsers(); track user.key) {
          <div class="row">
            <button class="account" (click)="onLoginUser(user)">
              <app-avatar-random-component
                [src]="user.photo"
                [first]="user.first"
                [last]="user.last"
                [color]="user.avatar_color"
                [isClient]="user.isClient"
              />
              <span>{{ user.fullName }}</span>
            </button>
            <button class="remove" [attr.aria-label]="'Forget ' + user.fullName" (click)="clearRemember(user)">
              <ion-icon name="close-outline" aria-hidden="true" />
            </button>
          </div>
        }
        <div class="row">
          <button class="account" (click)="gotoSignIn()">
            <ion-icon name="person-add-outline" aria-hidden="true" />
            <span>Sign in with another account</span>
          </button>
        </div>
      </div>
      @if (!state.brand.isClientSignupDisabled) {
        <ion-button foot expand="block" fill="outline" (click)="links.gotoSignUp()">Create new account</ion-button>
      }
    </app-brand-frame>
  `,
  styles: `
    .row {
      display: flex;
      border-bottom: 1px solid var(--line);

      &:last-child {
        border: 0;
      }
    }

    button {
      color: inherit;
      font: inherit;
      background: none;
    }

    .account {
      display: flex;
      flex: 1;
      gap: var(--space-3);
      align-items: center;
      min-width: 0;
      min-height: 60px;
      padding: var(--space-3) var(--space-4);
      overflow-wrap: anywhere;
      text-align: start;

      ion-icon {
        flex: none;
        margin: 6px;
        color: var(--brand-ink);
        font-size: 24px;
      }
    }

    .remove {
      display: grid;
      flex: none;
      place-items: center;
      width: 52px;
      color: var(--ink-soft);
      font-size: 20px;
    }
  `,
})
export class AuthenticationRemembersPage extends RouteEnterPage {
  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(LoaderService);
  private readonly navigation = inject(NavController);
  private readonly navParams = inject(NavParamsService);
  private readonly run = injectRun();
  private readonly signIn = injectPasswordSignIn();
  private readonly storage = inject(StorageService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  protected readonly state = inject(StateService);
  protected readonly links = injectEntryLinks();

  protected readonly rememberedUsers = computed(() => this.stored().map(remembered));

  ngOnEnter(): void {
    if (!this.stored().length) void this.navigation.navigateRoot('/authentication-login');
  }

  protected async onLoginUser(user: Remembered): Promise<void> {
    if (isSet(user.save_password)) {
      const reply = await this.loader.hold(() => this.userService.restoreRememberMe(user.session_id));
      // A refusal leads to the sign-in page too: this account cannot come back without its password.
      if (reply) await this.userService.handleAfterLogin(reply.data || {});
      return;
    }
    const credentials = await this.dialogs.open(RememberLoginComponent, { user }, { shape: 'popup', isLocked: true });
    if (!credentials) return;
    const refusal = await this.loader.hold(() => this.signIn(credentials));
    if (refusal) this.toast.danger(serverHtml(refusal));
  }

  protected clearRemember({ session_id }: Remembered): Promise<unknown> {
    return this.run({
      send: () => this.userService.clearRememberMe(session_id),
      expect: 'success',
      done: null,
      refused: null,
      then: () => {
        const left = this.stored().filter((account) => account.session_id !== session_id);
        this.storage.setNativeStorage(User.REMEMBER_USERS_REQUEST, left);
      },
      next: () => this.ngOnEnter(),
    });
  }

  protected gotoSignIn(): void {
    void this.navParams.open('/authentication-login');
  }

  private stored(): readonly RememberedAccount[] {
    const accounts = this.storage.getNativeStorage(User.REMEMBER_USERS_REQUEST);
    return listOf<RememberedAccount>(accounts);
  }
}

export const AuthenticationRemembersPageModule: Routes = [{ path: '', component: AuthenticationRemembersPage }];
