import { inject, Injector, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { findById } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { serverHtml } from '#core/format/server-html';
import { ClientForm, ClientFormsAction } from '#core/models/forms/client-forms';
import { RememberedAccount } from '#core/models/account/remembered-account';
import { User } from '#core/models/account/user';
import { UserSignIn } from '#core/models/account/user-sign-in';
import { toBoolean } from '#core/models/value-parsers';
import { DeviceService } from '#core/native/device.service';
import { PushService } from '#core/data/push.service';
import { SupportChat } from '#core/native/support-chat';
import { NavParamsService } from '#core/page/nav-params.service';
import { ApiActionResult, ApiReply } from '#core/models/api-reply';
import { dataOf } from '#core/state/loaded-state';
import { AccountService } from './account.service';
import { BrandService } from './brand.service';
import { LOAD_FORCED_FORMS } from './forced-forms';
import { clientLanding, trainerLanding } from './landing';
import { LoginResult, OfferedAccounts, signInStep } from './sign-in-step';

export interface AfterLogin {
  /** The account was just created: it has a landing page of its own, and no further forms are asked for. */
  readonly isSignUp?: boolean;
  /** Whether the account chosen from a list is the one just created. For another one, none of this applies. */
  readonly isFor?: (login: LoginExtra, user: Partial<User> | undefined) => boolean;
  /** Runs in a client's new session before its first page. */
  readonly beforeLanding?: (user: User) => Promise<void>;
}

/** What a choice of accounts needs in order to repeat the login. */
export interface ChoiceHandOver extends OfferedAccounts {
  readonly user: UserSignIn;
  readonly after?: AfterLogin;
}

/** Chooses one of several accounts, or another way to sign in than by typed credentials. */
export interface LoginExtra {
  readonly id?: string;
  readonly login_as?: string;
  readonly additional_trainer_id?: string;
  readonly family_client_id?: string;
  readonly diff_account_id?: string;
  readonly brand_name?: string;
  readonly sso_auth_token?: string;
  readonly email?: string;
  readonly password?: string;
  readonly remember_me?: number;
  readonly reload?: true;
  /** The current session's, when the user switches to another account. */
  readonly token?: string | null;
}

const LOGIN_PAGE = '/authentication-login';

/**
 * The signed-in session, from the login to the sign-out.
 *
 * `login` and `restoreRememberMe` answer with a `LoginResult` in `data`. Let `judge(reply)` tell a refusal,
 * then `handleAfterLogin(data, credentials)` does all that follows.
 */
@Service()
export class UserService extends AccountService {
  private readonly brandService = inject(BrandService);
  private readonly device = inject(DeviceService);
  private readonly dialogs = inject(DialogService);
  private readonly injector = inject(Injector);
  private readonly navParams = inject(NavParamsService);
  private readonly push = inject(PushService);
  private readonly router = inject(Router);
  private readonly supportChat = inject(SupportChat);
  private forcedForms: Promise<void> | undefined;

  readonly getBrandData = () => this.brandService.load();

  /** `extra` names a chosen account or another way in; its members win over the others. */
  async login(credentials: UserSignIn | null, extra: LoginExtra = {}): Promise<ApiReply<LoginResult> | undefined> {
    const device_info = await this.device.getInfo();
    const { id, name } = this.state.brand;
    const reply = await this.signIn((push_token) =>
      this.post(User.LOGIN_REQUEST, {
        ...(credentials && {
          email: credentials.email.trim(),
          password: credentials.password,
          remember_me: credentials.rememberme ? 1 : undefined,
          save_password: credentials.save_password ? 1 : undefined,
        }),
        brand_name: id ? name : User.DEFAULT_BRAND_NAME,
        device_info,
        device_token: this.device.getUniqueID(),
        os: device_info.isIOS,
        diff_account_id: id,
        ...extra,
        push_token,
      }),
    );
    // This answer has no member that `message` names: the data is the result itself.
    return reply && { ...reply, data: reply.result as LoginResult | undefined };
  }

  async restoreRememberMe(session_id: string): Promise<ApiReply<LoginResult> | undefined> {
    const { isIOS } = await this.device.getInfo();
    return this.signIn((push_token) =>
      this.hapiSet<LoginResult>(User.REMEMBERME_RESTORE_REQUEST, {
        session_id,
        device_token: this.device.getUniqueID(),
        os: isIOS,
        push_token,
      }),
    );
  }

  clearRememberMe = (session_id: string) =>
    this.hapiSet<ApiActionResult>(User.REMEMBERME_CLEAR_REQUEST, {
      session_id,
      device_token: this.device.getUniqueID(),
    });

  ssoLogin = () =>
    this.hapiGet<ApiActionResult & { sso_url_redirect?: string }>('sso_setup_client_login', {
      brand_name: this.state.brand.name,
    });

  /** Leads to the choice of an account, into the session, or back to the sign-in page with the reason. */
  async handleAfterLogin(
    result: LoginResult | undefined,
    credentials: UserSignIn | null = null,
    after?: AfterLogin,
  ): Promise<void> {
    if (!result) return;
    const step = signInStep(result, !!credentials);
    if (step.to === 'choice') {
      // The page repeats the login with these credentials, and clears them when it is left.
      await this.navParams.open(step.page, { ...step.handOver, user: credentials!, after });
      return;
    }
    if (step.to === 'refusal') {
      await this.authentication.handleLogout();
      this.toast.danger(serverHtml(step.error));
      await this.navigation.navigateRoot(LOGIN_PAGE);
      return;
    }
    const user = new User(step.user);
    if (user.business_name) this.toast.info(html`Signed in to ${user.business_name}`);
    await this.handleSaveToken(step.module, user, step.token);
    if (!user.is_client) {
      void this.getBrandData();
      await this.navigation.navigateRoot(trainerLanding(!!result.reload));
      return;
    }
    await after?.beforeLanding?.(user);
    await this.navigation.navigateRoot(
      clientLanding(after?.isSignUp ? user.redirect_after_signup : user.redirect_after_login),
    );
    if (!after?.isSignUp) void this.onClientForceQuestionsFilling();
  }

  async handleSaveToken(module: string, user: User, token: string): Promise<void> {
    // Clears what the previous user left, and rebuilds the state now rather than under the first page.
    if (this.storage.getToken()) await this.authentication.handleLogout();
    this.authentication.finishLogout();
    this.navParams.clear();

    user.is_client = module === User.CLIENT_MODULE;
    this.storage.setModule(module);
    this.storage.setToken(token);
    this.storage.setUser(user);
    if (this.push.token) void this.storage.set(User.PUSH_TOKEN, this.push.token);

    const { globalState } = this.state;
    globalState.user = user;
    globalState.currencySign = user.currency_sign;
    if (user.date_format) globalState.dateFormat = user.date_format;
    void this.loginIntercom();
  }

  /** Makes a trainer known to the support chat. */
  async loginIntercom(): Promise<void> {
    const { is_client, trainer_id, user_id, email } = this.storage.getUser();
    if (is_client) return;
    const hash = (await this.getIntercomHash())?.data?.hash;
    if (!hash) return;
    this.storage.setIntercomHashSaved(true);
    this.storage.setUserIntercom(email);
    await this.supportChat.register(email, trainer_id ? `t${trainer_id}` : user_id, hash);
  }

  getIntercomHash = () => this.hapiGet<{ hash?: string }>(User.GET_INTERCOM_HASH_REQUEST);

  /** Ends the session on the server. Call `handleAfterLogout` next, also when this has failed. */
  logout = () => {
    this.authentication.beginLogout();
    return this.post(User.LOGOUT_REQUEST, { token: this.storage.getToken() });
  };

  async handleAfterLogout(isDeleted = false): Promise<void> {
    // If this fails, the list that was stored last is used.
    if (!isDeleted) await this.loader.hold(() => this.loadRememberedAccounts()).catch(() => undefined);
    const hasRemembered = !isDeleted && this.authentication.isRememberUser();
    await this.navigation.navigateRoot(hasRemembered ? '/authentication-remembers' : LOGIN_PAGE);
    this.loader.holdUntilSignedOut();
    await this.authentication.handleLogout();
  }

  getClientForceCompleteForms = () => this.hapiGet<readonly ClientForm[]>(ClientFormsAction.GET_FORCE_COMPLETE_FORMS);

  /** Asks a client for the forms that the business wants filled in, one after another until none is left. */
  onClientForceQuestionsFilling(): Promise<void> {
    return (this.forcedForms ??= this.askForForms().finally(() => (this.forcedForms = undefined)));
  }

  private async askForForms(): Promise<void> {
    while (this.storage.isClientApp() && this.state.globalState.user.id) {
      // In silence: the client has not asked for anything.
      const reply = await this.getClientForceCompleteForms().catch(() => undefined);
      if (!reply) {
        // Like a list that did not load, it is tried again on the next page.
        await firstValueFrom(this.router.events.pipe(filter((event) => event instanceof NavigationEnd)));
        continue;
      }
      const forms = reply.data;
      if (!forms?.length) return;
      const { ClientQuestionsComponent, nextForcedForm } = await this.injector.get(LOAD_FORCED_FORMS)();
      const form = nextForcedForm(forms);
      if (!form) return this.toast.info('No member form available');
      const isPending = async () => !!findById(dataOf(await this.getClientForceCompleteForms()), form.id);
      await this.dialogs.open(ClientQuestionsComponent, { forceCompleteForm: form, isPending });
    }
  }

  private async signIn<T>(send: (push_token: string | undefined) => Promise<T>): Promise<T> {
    return send(await this.push.onInit());
  }

  private async loadRememberedAccounts(): Promise<void> {
    const reply = await this.hapiGet<Readonly<Record<string, Omit<RememberedAccount, 'key'>>>>(
      User.REMEMBER_USERS_REQUEST,
      { device_token: this.device.getUniqueID() },
    );
    const accounts = Object.entries(dataOf(reply)).map(([key, account]) => ({
      ...account,
      key,
      save_password: toBoolean(account.save_password),
    }));
    this.storage.setNativeStorage(User.REMEMBER_USERS_REQUEST, accounts);
  }
}
