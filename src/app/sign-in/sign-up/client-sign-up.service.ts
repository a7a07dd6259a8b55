import { inject, Service, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ClientFormsService } from '#core/data/client-forms.service';
import { VaccineService } from '#core/data/vaccine.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { SignupClientData } from '#core/models/account/signup-client-data';
import { VaccineSettings } from '#core/models/clients/vaccine-verification';
import { User } from '#core/models/account/user';
import { anything, ApiActionResult, ApiReply, Expectation, orEmpty } from '#core/models/api-reply';
import { signupAnswers } from '#core/rules/questions';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { UserService } from '#session/data/user.service';
import { injectNewAccount } from '../data/new-account';
import { allPreferences } from '#forms/widgets/communication-preferences.widget';
import { answerOf, OpenForm, openForm } from '#forms/data/open-form';
import { ClientInfo, isNewAccount, signUpSteps, Step } from './sign-up-rules';

interface SignUpForm {
  readonly id: string;
  readonly name: string;
  readonly content: OpenForm;
}

interface VaccineInfo {
  readonly vaccineVerified: boolean;
  readonly vaccineFile?: File;
}

/** A sign-up with one business, and what its screens have gathered. */
interface SignUp {
  readonly ptId: string;
  readonly data: SignupClientData;
  readonly signUpForms: readonly SignUpForm[];
  readonly vaccineSettings: VaccineSettings;
  readonly steps: readonly Step[];
  readonly communicationPreferences: ReturnType<typeof allPreferences>;
  /** Set when the first screen is complete. */
  readonly clientInfo?: ClientInfo;
  readonly vaccineInfo?: VaccineInfo;
}

const begin = (
  ptId = '',
  data = new SignupClientData(),
  signUpForms: readonly SignUpForm[] = [],
  vaccineSettings: VaccineSettings = {},
): SignUp => ({
  ptId,
  data,
  signUpForms,
  vaccineSettings,
  steps: signUpSteps(signUpForms, data.communication_preferences),
  communicationPreferences: allPreferences(),
});

/** The state that the screens of a sign-up share; the last one creates the account. Provided on their route. */
@Service({ autoProvided: false })
export class ClientSignUpService {
  private readonly clientFormsService = inject(ClientFormsService);
  private readonly navigation = inject(NavController);
  private readonly run = injectRun();
  private readonly newAccount = injectNewAccount();
  private readonly state = inject(StateService);
  private readonly storage = inject(StorageService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly vaccineService = inject(VaccineService);

  readonly signUp = signal(begin());

  /** Loads what the business asks of new clients, and drops what was entered for another business. */
  async initialData(ptId: string, businessName?: string): Promise<SignupClientData> {
    if (ptId !== this.signUp().ptId) {
      const [data, forms, vaccine] = await Promise.all([
        this.userService.getSignupClientData(ptId),
        this.clientFormsService.getSignUpForms(ptId),
        this.vaccineService.getSignUpSettings(businessName),
      ]);
      const signUpForms = (dataOf(forms) ?? []).map(({ id, name, quests_builder_options }) => ({
        id,
        name,
        content: openForm(quests_builder_options),
      }));
      this.signUp.set(begin(ptId, data, signUpForms, dataOf(orEmpty(vaccine))));
    }
    return this.signUp().data;
  }

  resetData(): void {
    this.signUp.set(begin());
  }

  complete(clientInfo: ClientInfo, vaccineInfo: VaccineInfo): void {
    this.signUp.update((signUp) => ({ ...signUp, clientInfo, vaccineInfo }));
  }

  isLast(step: Step | undefined): boolean {
    return step === this.signUp().steps.at(-1);
  }

  /** Opens the next screen; on the last one, creates the account. */
  async goOn(from: Step | undefined): Promise<void> {
    if (this.isLast(from)) return this.createAccount();
    const { path, ...extras } = this.neighbour(from, 1);
    await this.navigation.navigateForward([path], extras);
  }

  async goBack(from: Step | undefined): Promise<void> {
    const { path, ...extras } = this.neighbour(from, -1);
    await this.navigation.navigateBack([path], extras);
  }

  private neighbour(step: Step | undefined, distance: 1 | -1) {
    const { steps } = this.signUp();
    const { path, formId } = steps[steps.findIndex((other) => other === step) + distance] ?? steps[0]!;
    return { path, queryParams: { formId }, queryParamsHandling: 'merge' as const };
  }

  /** A refusal leaves everything as it is, to be corrected and sent again. */
  private async createAccount(): Promise<void> {
    const signUp = this.signUp();
    const { ptId, clientInfo, communicationPreferences } = signUp;
    if (!clientInfo) return;
    const { first, email, password } = clientInfo;
    await this.newAccount(
      {
        once: ['new account', ptId],
        send: () => this.userService.signUpClient({ ...clientInfo, ...communicationPreferences }),
        expect: 'success',
        done: `${first}, your account has been created! Signed in...`,
      },
      { email, password },
      // The same e-mail address and password may also belong to accounts with other businesses.
      { diff_account_id: ptId },
      {
        isSignUp: true,
        isFor: (login, user) => isNewAccount(clientInfo, login, user),
        beforeLanding: (user) => this.record(user, signUp),
      },
    );
  }

  /** Saves what needs the new client's session. Each part is tried, even if another one has failed. */
  private async record(user: User, { signUpForms, vaccineInfo }: SignUp): Promise<void> {
    const { vaccineVerified = false, vaccineFile } = vaccineInfo ?? {};
    const failed: string[] = [];
    const save = async (
      name: string,
      send: () => Promise<ApiReply<ApiActionResult> | undefined>,
      expect?: Expectation<ApiActionResult>,
    ) => {
      const isSaved = await this.run({ send, expect, done: null });
      if (!isSaved) failed.push(name);
      return isSaved;
    };
    for (const { id: form_id, name, content } of signUpForms) {
      await save(name, () =>
        this.clientFormsService.addClientAnswer(answerOf(form_id, user.id, content, signupAnswers(content.questions))),
      );
    }
    const saveVerified = () => this.vaccineService.setClientVerified(user.id, vaccineVerified);
    if (await save('Vaccination', saveVerified, anything)) {
      this.state.globalState.user = Object.assign(new User(user), { vaccine_verified: vaccineVerified });
      this.storage.setUser(this.state.globalState.user);
    }
    if (vaccineFile) await save('Vaccination certificate', () => this.vaccineService.uploadFile(user.id, vaccineFile));
    if (failed.length) {
      this.toast.danger(`Your account is ready, but this may be missing: ${failed.join(', ')}`);
    }
  }
}
