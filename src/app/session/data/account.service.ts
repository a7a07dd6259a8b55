import { keepSame } from '#core/base/keep-same';
import { ApiActionResult, orEmpty } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { rowsOf } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { html } from '#core/format/markup';
import { plainText } from '#core/format/plain-text';
import { ClientFormOptions } from '#core/models/forms/client-forms';
import { ClientSettings } from '#core/models/settings/client-settings';
import { Country } from '#core/models/account/country';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { PersonalInfo } from '#core/models/clients/personal-info';
import { SignupClientData } from '#core/models/account/signup-client-data';
import { SignupUser } from '#core/models/account/signup-user';
import { Trainer } from '#core/models/account/trainer';
import { User } from '#core/models/account/user';
import { UserProfile } from '#core/models/account/user-profile';
import { toDecimal, toPhotoUrl } from '#core/models/value-parsers';

/** Another account that the signed-in person may switch to. */
export interface OtherAccount {
  readonly id: string;
  readonly user_id: string;
  readonly login_as: string;
  readonly user_name: string;
  readonly photo_url: string;
  readonly avatar_color: string;
  readonly billing_plan?: string;
  readonly parent_family_account_id?: string;
  readonly has_sub_family_accounts?: unknown;
}

/** A business that the search before a sign-up has found. */
export interface FoundBusiness {
  readonly id: string;
  readonly business: string;
  readonly photo: string;
  readonly first: string;
}

interface CheckIn {
  /** 0 for a new one. */
  readonly id: string | 0;
  readonly client_id: string;
  /** "yyyy-MM-dd HH:mm:ss". */
  readonly date: string;
  readonly method: string;
}

interface PasswordChange {
  readonly email: string;
  readonly old_password: string;
  readonly new_password: string;
  readonly new_password_confirm: string;
}

/** A client is known by the address together with a client area (`sub`) or a brand. */
export interface PasswordReset {
  readonly email: string;
  readonly mode?: 'clients';
  readonly sub?: string;
  readonly brand_name?: string;
}

/** What every sign-up holds, beside the fields that the business asks for. */
type ClientSignUp = Readonly<Record<'pt_id' | 'first' | 'last' | 'email' | 'password', string>>;

interface ProfileBody {
  readonly personal: Readonly<Record<'first' | 'last' | 'email', string>>;
  /** The business's details and formats; `country` is an id. */
  readonly organization: Readonly<Record<string, string> & { country: string }>;
}

type ClientContact = Readonly<Record<'email' | 'phone1' | 'phone2' | 'address' | 'emergency_contact', string>>;

/**
 * The profile and the settings of the signed-in person, and the look-ups before a sign-in. Inject `UserService`, which
 * extends this class.
 */
export abstract class AccountService extends ApiService {
  /** When the answer has no profile, the user stays as known. */
  async getUserLogined(): Promise<User> {
    const { globalState } = this.state;
    return (await this.readUser()) ?? globalState.user;
  }

  /** Nothing when the answer has no profile. */
  async refreshUserLogined(): Promise<User | undefined> {
    await this.refreshStorageTime(User.USER_LOGINED_CODE);
    return this.readUser();
  }

  private async readUser(): Promise<User | undefined> {
    const { globalState } = this.state;
    const record = await this.getStorageData<Partial<User>>(User.USER_LOGINED_CODE, User.USER_LOGINED_REFRESH);
    if (!record?.id) return undefined;
    // Merges the raw record: a model would overwrite what the answer leaves out with defaults. Without `trainer_id`, say,
    // staff would hold the owner's rights.
    const user = this.storage.setUser(
      new User(Object.assign({}, globalState.user, record, { is_client: this.storage.isClientApp() })),
    );
    globalState.user = user;
    globalState.currencySign = user.currency_sign;
    if (user.date_format) globalState.dateFormat = user.date_format;
    return user;
  }

  /** After a refusal the known settings stay: with none, a client would see what the business hides. */
  async getClientSettings(isForced = false): Promise<ClientSettings> {
    const { globalState } = this.state;
    const answer = await this.getStorageData<{ mywebsite?: object; kiosk?: Partial<KioskSettings> }>(
      ClientSettings.CLIENT_SETTINGS_CODE,
      ClientSettings.CLIENT_SETTINGS_REFRESH,
      {},
      isForced,
    );
    if (!answer) return globalState.clientSettings;
    const { mywebsite, kiosk } = answer;
    const settings = new ClientSettings({
      ...mywebsite,
      kiosk_enabled: kiosk?.enabled,
      onsite_check_in: kiosk?.onsite_check_in,
      is_custom_qrcode_enabled: kiosk?.qr_code_id,
    });
    return (globalState.clientSettings = keepSame(globalState.clientSettings, settings));
  }

  /** Always asks: another reader may have renewed the copy's age meanwhile. */
  async refreshClientSettings(): Promise<ClientSettings> {
    await this.refreshStorageTime(ClientSettings.CLIENT_SETTINGS_CODE);
    return this.getClientSettings(true);
  }

  /** The own profile. Its `personal` part also brings the signed-in user up to date. A refusal is thrown. */
  async readPersonal(): Promise<UserProfile> {
    const { globalState } = this.state;
    const code = this.storage.isClientApp() ? User.GET_CLIENT_PROFILE_REQUEST : User.GET_USER_PROFILE_REQUEST;
    const profile = dataOf(await this.hapiGet<UserProfile>(code));
    globalState.user = this.storage.setUser(new User(Object.assign({}, globalState.user, profile.personal)));
    return profile;
  }

  /** The same into its slice. */
  readonly getPersonal = (): Promise<void> => this.state.profileState.personal.load(() => this.readPersonal());

  /** A refusal is thrown. */
  async getMyPersonalInfo(): Promise<PersonalInfo | undefined> {
    const record = dataOf(await this.hapiGet<object>(PersonalInfo.GET_ENDPOINT), null);
    return record ? new PersonalInfo(record) : undefined;
  }

  updateMyPersonalInfo = (record: Readonly<Partial<PersonalInfo>>) =>
    this.hapiSet<ApiActionResult>(PersonalInfo.SAVE_ENDPOINT, record);
  updateUserAccountSettings = (record: ProfileBody) =>
    this.hapiSet<ApiActionResult>(User.UPDATE_USER_PROFILE_REQUEST, record);
  updateEmail = (email: string, old_password: string) =>
    this.hapiSet<ApiActionResult>(User.UPDATE_USER_PROFILE_REQUEST, { change_email: { email, old_password } });
  updateUserPersonalSettings = (new_password: PasswordChange) =>
    this.hapiSet<ApiActionResult>(User.UPDATE_USER_PROFILE_REQUEST, { new_password });
  updateClientAccountSettings = (personal: ClientContact) =>
    this.hapiSet<ApiActionResult>(User.UPDATE_CLIENT_ACCOUNT_SETTINGS_REQUEST, { personal });
  updateClientPersonalSettings = (new_password: PasswordChange) =>
    this.hapiSet<ApiActionResult>(User.UPDATE_CLIENT_PERSONAL_SETTINGS_REQUEST, { new_password });
  checkTrainerPassword = (password: string) =>
    this.hapiQuery<ApiActionResult>(User.CHECK_TRAINER_PASS_REQUEST, { password });
  checkClientPassword = (password: string) =>
    this.hapiQuery<ApiActionResult>(User.CHECK_CLIENT_PASS_REQUEST, { password });
  cancelAccount = (record: { readonly reason: string; readonly cancel_other_reason: string }) =>
    this.hapiSet<ApiActionResult>(User.PT_CANCEL_ACCOUNT, record);

  getMultipleUsers = () => this.hapiGet<readonly OtherAccount[]>(User.MULTIPLE_USERS);
  getClientArea = (client_area: string) => this.hapiGet<ApiActionResult>(User.GET_CLIENT_AREA_REQUEST, { client_area });
  getClientPaypalConfig = () =>
    this.hapiGet<{ payPalEnv: string; payPalSandboxId: string; payPalProductionId: string }>('client_paypal_config');
  getMobileKioskSettings = () => this.hapiGet<object>(KioskSettings.GET_SETTING_REQUEST);
  saveMobileKioskSettings = (settings: Readonly<Partial<KioskSettings>>) =>
    this.hapiSet<ApiActionResult>(KioskSettings.SET_SETTING_REQUEST, settings);
  saveOnsiteCheckInRecord = (record: CheckIn) =>
    this.hapiSet<ApiActionResult & { id?: string; client_id?: string }>(KioskSettings.SET_KIOSK_RECORD_REQUEST, record);

  /** Nothing when the answer holds no count. */
  async getUnreadMessage(): Promise<number | undefined> {
    const reply = await this.hapiGet(User.GET_UNREAD_MESSAGING_REQUEST);
    return reply?.data === undefined ? undefined : toDecimal(reply.data);
  }

  getCountryData = () => this.getStorageData<readonly Country[]>(User.COUNTRY_CODE, User.COUNTRY_TIME_REFRESH);
  /** The names of the states, by the id of their country. */
  getStateData = () =>
    this.getStorageData<Readonly<Record<string, readonly string[]>>>(User.STATE_CODE, User.STATE_TIME_REFRESH);
  /** A refusal is thrown: some staff always get one. */
  getSmsBalance = async () => {
    const balance = dataOf(
      await this.getStored<string | number | []>(User.SMS_BALANCES_CODE, User.SMS_BALANCES_REFRESH),
    );
    // The cache reads the number 0, like any empty member, as an empty list.
    return Array.isArray(balance) ? 0 : balance;
  };
  /** A refusal is thrown. */
  getCountryByIp = async (ip: string | undefined) => {
    const query = [User.GET_COUNTRY_IP_CODE, User.GET_COUNTRY_IP_CODE_TIME_REFRESH, { ip }] as const;
    return dataOf(await this.getStored<{ country_id?: string }>(...query));
  };
  getSignUpCurrencies = () =>
    this.getStorageData<Readonly<Record<string, string>>>(User.SIGNUP_CURRENCY_CODE, User.SIGNUP_CURRENCY_TIME_REFRESH);

  async getSignUpCurrencyData(): Promise<readonly { readonly id: string; readonly name: string }[]> {
    const currencies = (await this.getSignUpCurrencies()) ?? {};
    return Object.entries(currencies).map(([id, name]) => ({ id, name: `${id} - ${name}` }));
  }

  register = (user: SignupUser) =>
    this.hapiSet<ApiActionResult>(User.REGISTER_REQUEST, Object.assign(user, { password_confirm: user.password }));
  resetPassword = (record: PasswordReset) => this.hapiSet<ApiActionResult>(User.RESET_PASSWORD_REQUEST, record);
  signUpClient = (record: ClientSignUp) => this.hapiSet<ApiActionResult>('signup_client', record);

  /** Finds businesses by their name, or by that of their client area. `isToldNone` shows a toast when there is none. */
  async getSignupClientDetails(
    name: string,
    isClientArea = false,
    isToldNone = false,
  ): Promise<readonly FoundBusiness[]> {
    // Phones type a curly apostrophe, businesses are stored with a straight one.
    const typed = name.replaceAll('\u2019', "'");
    const reply = await this.hapiGet<readonly Record<'id' | 'business_name' | 'name' | 'business_logo', string>[]>(
      'signup_client_details',
      isClientArea ? { client_area_sub: typed } : { trainer_business_name: typed },
    );
    const found = rowsOf(orEmpty(reply));
    if (!found.length && isToldNone) {
      const by = isClientArea ? 'Client Area' : 'business name';
      this.toast.danger(
        html`No business has been found with the ${by} you entered.<br />Please try again or contact your Trainer`,
      );
    }
    return found
      .map(({ id, business_name, name, business_logo }) => ({
        id,
        business: plainText(business_name || name),
        photo: toPhotoUrl(business_logo),
        first: Trainer.NO_ASSIGNED_TRAINER.sign,
      }))
      .toSorted((a, b) => a.business.localeCompare(b.business));
  }

  /** A refusal is thrown: without its fields and terms nobody can sign up. */
  async getSignupClientData(pt_id: string): Promise<SignupClientData> {
    const reply = await this.hapiGet<{ quests_options?: ClientFormOptions }>(SignupClientData.CODE, { pt_id });
    const { quests_options: options, ...record } = dataOf(reply);
    const quests_builder_data = readable(options?.quests_builder_data);
    return new SignupClientData({ ...record, quests_options: options ? { ...options, quests_builder_data } : null });
  }
}

/** Questions that a business has pasted may hold control characters, which JSON text must not. */
function readable(questions: unknown): unknown {
  return typeof questions === 'string' ? questions.replaceAll('\t', ' ').replace(/[\r\b\f]/g, '') : questions;
}
