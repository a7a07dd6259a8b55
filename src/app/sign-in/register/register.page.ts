import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById, isSameId } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { Country, Currency } from '#core/models/account/country';
import { SignupUser } from '#core/models/account/signup-user';
import { User } from '#core/models/account/user';
import { ApiActionResult, ApiReply } from '#core/models/api-reply';
import { Environment } from '#core/base/environment';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { CountrySingleSelectionComponent } from '#core/ui/pickers/country-selection';
import { CurrencySingleSelectionComponent, flagOf } from '#core/ui/pickers/currency-selection';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { UserService } from '#session/data/user.service';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Password } from '../widgets/password.widget';
import { injectNewAccount } from '../data/new-account';
import { REGISTER_RULES, webAddressOf } from './register-rules';
import { Submit } from '../widgets/submit.widget';

interface Lists {
  readonly currencies: readonly Currency[];
  readonly countries: readonly Country[];
  readonly states: Readonly<Record<string, readonly string[]>>;
}

const TAKEN = 'Sorry, this address is taken.';

/** Registers a new business with its owner. */
@Component({
  selector: 'app-authentication-register',
  imports: [Field, Frame, IonIcon, Password, PlainPipe, Submit, TextDirective],
  templateUrl: './register.page.html',
  styles: `
    .address {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }

    .choice {
      display: flex;
      gap: var(--space-2);
      align-items: center;
      text-align: start;

      span {
        flex: 1;
      }
    }
  `,
})
export class AuthenticationRegisterPage {
  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(LoaderService);
  private readonly userService = inject(UserService);
  private readonly newAccount = injectNewAccount();

  protected readonly Environment = Environment;
  protected readonly flagOf = flagOf;
  protected readonly state = inject(StateService);
  private readonly marks = injectMarks(REGISTER_RULES);
  protected readonly wrong = this.marks.wrong;
  protected readonly form = live(
    new SignupUser({
      first: '',
      last: '',
      email: '',
      password: '',
      business_name: '',
      phone: '',
      webaddr: '',
      currency: '',
    }),
  );
  /** The web address that the server refused as taken. */
  protected readonly taken = signal('');

  private readonly lists = signal<Lists>({ currencies: [], countries: [], states: {} });
  protected readonly country = computed(() => findById(this.lists().countries, this.form.country_id));
  protected readonly currency = computed(() => this.lists().currencies.find(({ id }) => id === this.form.currency));
  protected readonly states = computed(() =>
    isSameId(this.form.country_id, User.AUSTRALIA_CODE) ? (this.lists().states[this.form.country_id] ?? []) : [],
  );

  constructor() {
    void this.load();
  }

  protected async openCountries(): Promise<void> {
    if (!this.lists().countries.length) await this.loadNow();
    const { countries } = this.lists();
    const chosen = await this.dialogs.open(CountrySingleSelectionComponent, {
      countries,
      selectedId: this.form.country_id,
    });
    if (chosen && !isSameId(chosen.id, this.form.country_id)) this.onCountryChange(chosen.id);
  }

  protected async openCurrencies(): Promise<void> {
    if (!this.lists().currencies.length) await this.loadNow();
    const { currencies } = this.lists();
    const chosen = await this.dialogs.open(CurrencySingleSelectionComponent, {
      currencies,
      selectedId: this.form.currency,
    });
    if (chosen) this.form.currency = chosen.id;
  }

  protected onClientAreaChange(): void {
    this.form.webaddr = webAddressOf(this.form);
  }

  protected async onSave(): Promise<void> {
    const { form } = this;
    form.webaddr = form.webaddr.trim();
    if (!this.marks.check(form)) return;
    const user = Object.assign(new SignupUser(form), {
      business_name: form.business_name || undefined,
      state: this.states().length ? form.state : null,
      plan: User.DEFAULT_TRAINER_PLAN,
    });
    await this.newAccount(
      {
        once: ['new business'],
        find: () => this.userService.getClientArea(user.webaddr),
        send: () => this.register(user),
        expect: 'success',
        done: 'Awesome, your account has been created! Signed in...',
      },
      { email: user.email, password: user.password },
    );
  }

  private async register(user: SignupUser): Promise<ApiReply<ApiActionResult> | undefined> {
    const reply = await this.userService.register(user);
    if (reply?.data?.error !== TAKEN) return reply;
    this.taken.set(user.webaddr);
    return { ...reply, error: `${TAKEN}\nPlease enter another address for the Client Area` };
  }

  private async loadNow(): Promise<void> {
    await this.loader.hold(() => this.load());
  }

  /** Runs in the background while the first fields are filled in. */
  private async load(): Promise<void> {
    const guess = this.guessCountry();
    const [currencies, countries, states] = await Promise.all([
      this.userService.getSignUpCurrencyData(),
      this.userService.getCountryData(),
      this.userService.getStateData(),
    ]);
    this.lists.set({ currencies, countries: countries ?? [], states: states ?? {} });
    const country_id = await guess;
    if (country_id && !this.form.country_id) this.onCountryChange(country_id, this.form.currency);
  }

  private async guessCountry(): Promise<string | undefined> {
    const { ip } = await this.userService.get<{ ip: string }>(Environment.IP_ECHO_URL).catch(() => ({ ip: undefined }));
    // Without a guess the country is chosen by hand.
    return (await this.userService.getCountryByIp(ip).catch(() => undefined))?.country_id;
  }

  /** Also presets the country's currency, unless one is to stay, and for Australia the first state. */
  private onCountryChange(id: string, currency = ''): void {
    this.form.country_id = id;
    this.form.currency = currency || (this.country()?.currency ?? this.form.currency);
    this.form.state = this.states()[0] ?? '';
  }
}

export const AuthenticationRegisterPageModule: Routes = [{ path: '', component: AuthenticationRegisterPage }];
