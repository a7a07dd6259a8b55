/*
 * Builds the settings menu page: it collects facts from the state, storage and brand, lets
 * `menuEntries` turn them into links, and carries out the actions that are more than a navigation.
 * Each time the page is entered it records where the back button should lead and loads the facts
 * that some links depend on. The link list is a computed value, so it is worked out from those
 * facts and not edited in place. Signing out, deleting the account, the support chat and the
 * verification page each have a method here.
 */
import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { ClientService } from '#core/data/client.service';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isDashboardRoute } from '#core/format/route-kinds';
import { Trainer } from '#core/models/account/trainer';
import { Client } from '#core/models/clients/client';
import { SupportChat } from '#core/native/support-chat';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Hint } from '#core/ui/display/hint.directive';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Frame } from '#core/ui/layout/frame';
import { LinkMenu } from '#core/ui/layout/link-menu';
import { keepFresh } from '#core/page/keep-fresh';
import { UserService } from '#session/data/user.service';
import { DeployComponent } from '#session/widgets/deploy.dialog';
import { version } from '../../../../package.json';
import { contactLines } from './business-contact.page';
import { DeleteAccountComponent } from './delete-account.dialog';
import { injectMenuFacts } from './menu-facts';
import { menuEntries } from './menu-rules';
import { ProfileHeader } from './profile-header.widget';

/** Links to the settings and other accounts, and the sign-out, for trainers and clients. */
@Component({
  selector: 'app-setting-menu',
  imports: [Frame, Hint, IonButton, IonIcon, LinkMenu, PlainPipe, ProfileHeader],
  templateUrl: './settings-menu.page.html',
  styles: `
    footer {
      display: grid;
      gap: var(--space-2);
      padding: var(--space-2) var(--gutter) var(--space-5);
      text-align: center;
    }
  `,
})
export class SettingsMenuPage extends RouteEnterPage {
  private readonly alert = inject(AlertService);
  private readonly business = inject(BusinessService);
  private readonly clientService = inject(ClientService);
  private readonly dialogs = inject(DialogService);
  private readonly navigation = inject(NavController);
  private readonly state = inject(StateService);
  private readonly storage = inject(StorageService);
  private readonly supportChat = inject(SupportChat);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly run = injectRun();
  /**
   * `load` is called on entering the page, and the links read `facts` before that too, so the
   * facts need usable values from the start.
   */
  private readonly menu = injectMenuFacts();

  protected readonly version = version;
  protected readonly navParams = inject(NavParamsService);
  protected readonly facts = this.menu.facts;
  protected readonly user = computed(() => this.state.globalState.user);
  protected readonly isClientApp = computed(() => this.storage.isClientApp());
  protected readonly extraAccounts = computed(() => this.state.profileState.personal.setting.extra_accounts_list);

  /**
   * The contact entry depends on there being at least one contact line for the brand. The actions
   * are wrapped in arrow functions so that `this` is still the page when a link calls them.
   */
  protected readonly links = computed(() =>
    menuEntries(
      {
        user: this.user(),
        isClientApp: this.isClientApp(),
        isSsoLoginEnabled: this.state.brand.isSsoLoginEnabled,
        clientSettings: this.state.globalState.clientSettings,
        isHidePaymentMethod: this.facts().isHidePaymentMethod,
        isContactAvailable: contactLines(this.state.brand).length > 0,
        isShowVerification: this.facts().isShowVerification,
      },
      { openIntercom: () => this.openIntercom(), openVerification: () => this.openVerification() },
    ),
  );

  /**
   * Clients are refused first, then businesses whose brand name does not qualify. After that a
   * user with a `trainer_id` needs the kiosk right, while one without it depends on the kiosk
   * setting being enabled.
   */
  protected readonly isAllowKioskMode = computed(() => {
    if (this.isClientApp() || !this.business.isAllowKioskMode(this.state.brand.name)) return false;
    return this.user().trainer_id
      ? this.business.trainerAllowed(Trainer.KIOSK_PERMISSION)
      : !!this.state.globalState.mobileKioskSettings.enabled;
  });

  /**
   * The target is read when the user goes back, not when the page is built, so it reflects the
   * latest entry. The dashboard tab serves only when no route was recorded.
   */
  protected readonly onBack = () => this.navigation.navigateBack(this.state.mainPreviousRoute ?? '/tabs/dashboard');

  constructor() {
    super();
    // The getter is a function so that the current personal data is looked up when it is called,
    // and not fixed at construction.
    keepFresh(() => this.state.profileState.personal, this.userService.getPersonal);
  }

  ngOnEnter(): void {
    const { previousRoute = '' } = this.state;
    // Only a dashboard route replaces the back target. Returning here from a page that is not one
    // keeps the earlier target, so the back button does not lead into that page again.
    if (isDashboardRoute(previousRoute)) this.state.mainPreviousRoute = previousRoute;
    this.menu.load();
  }

  /**
   * Asks first, and a refusal ends here with nothing sent. After a confirmation the request is
   * awaited before the local sign-out, which therefore comes second whatever the outcome.
   */
  protected async logout(): Promise<void> {
    const message = 'Are you sure you want to sign out?';
    if (!(await this.alert.confirm({ header: 'Sign out confirmation', message, yes: 'OK', no: 'Cancel' }))) return;
    // The device signs out even if the request fails, e.g. without a network.
    const outcome = await this.run.outcome({ send: this.userService.logout, done: null, refused: null, lost: null });
    // Cleans up locally if the request did not end normally, or if it did but a token is still
    // stored. The step is skipped only when the request ended and the token is already gone.
    if (outcome.is !== 'ended' || this.storage.getToken()) await this.userService.handleAfterLogout();
  }

  protected onDeleteAccount(): void {
    void this.dialogs.open(DeleteAccountComponent);
  }

  protected openUpdate(): void {
    void this.dialogs.open(DeployComponent, {}, { isLocked: true });
  }

  private async openIntercom(): Promise<void> {
    // Logs in only if the saved hash or the loaded chat is missing, so a second opening can show
    // the chat directly.
    if (!this.storage.getIntercomHashSaved() || !this.supportChat.isLoaded) await this.userService.loginIntercom();
    // Both conditions are tested again because the login may finish without providing them; the
    // user then gets a message instead of a click with no effect.
    if (this.storage.getIntercomHashSaved() && this.supportChat.isLoaded) this.supportChat.show();
    else this.toast.danger('The support chat is not available. Please try again later.');
  }

  private openVerification(): void {
    // The signed-in user is handed over as a `Client` before the navigation, so that the client
    // service has been told whom the page is about when it opens.
    this.clientService.refreshCurrentClientManage(new Client(this.user()));
    void this.navParams.open('/clients-vaccine-verification');
  }
}

/**
 * The empty path makes the page answer at whichever path these routes are mounted under.
 */
export const SettingMenuPageModule: Routes = [{ path: '', component: SettingsMenuPage }];
