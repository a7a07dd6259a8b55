/*
 * Lets the signed-in user edit a profile whose rows depend on who they are: a client gets a short
 * fixed list, a business a longer one with country, currency, timezone and format choices. Loading
 * fills the lists behind the pickers and then returns the form, which becomes the draft's record.
 * The pickers open dialogs and write their result straight into that record. Saving checks the
 * rules first and then hands the whole draft to the profile.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonIcon } from '@ionic/angular/ion-icon';
import { findById } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { ToastService } from '#core/feedback/toast.service';
import { isEmail } from '#core/format/checks';
import { Country } from '#core/models/account/country';
import { User } from '#core/models/account/user';
import { injectDraft } from '#core/feedback/draft';
import { StateService } from '#core/state/state.service';
import { Hint } from '#core/ui/display/hint.directive';
import { Field } from '#core/ui/form/field';
import { injectMarks, Rule } from '#core/ui/form/rules';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { CountrySingleSelectionComponent } from '#core/ui/pickers/country-selection';
import { CurrencySingleSelectionComponent, flagOf } from '#core/ui/pickers/currency-selection';
import { rowsFor } from '#core/ui/settings/rows';
import { SettingRows, Slot } from '#core/ui/settings/setting-rows';
import { UserService } from '#session/data/user.service';
import { countryOfPhoneCode, Lookups, onCountryChange, staticChoices, timezoneText } from './account-choices';
import { injectProfile, NAME_RULES, ProfileForm } from './profile';
import { TimezoneSelectionComponent } from './timezone-selection.dialog';

const { heading, link, select, slot, text } = rowsFor<ProfileForm>();

/**
 * These rows need none of the loaded lists, so one constant serves every client. A slot row only
 * marks a place, which the template fills with its own content.
 */
const CLIENT_ROWS = [
  text('address', 'Address'),
  slot('phone'),
  text('phone2', 'Other number', { type: 'tel' }),
  text('emergency_contact', 'Emergency contact'),
];

const CLIENT_RULES: readonly Rule<ProfileForm>[] = [
  { field: 'email', isBroken: ({ email }) => !isEmail(email), message: 'Email is invalid' },
];

/**
 * Accepts no country as well, because a selection has no match while the list is still empty or
 * after its look-up failed.
 */
const flagOfCountry = (country?: Country) => flagOf(country?.iso_code ?? '');

/** The business's profile; for a client, their contact details. */
@Component({
  selector: 'app-setting-account',
  imports: [Field, Frame, Hint, IonIcon, Loaded, SettingRows, Slot, TapRow, TextDirective],
  templateUrl: './account.page.html',
  styles: `
    .beside {
      display: flex;
      align-items: end;

      > :is(app-tap-row, app-field) {
        flex: 1;
        min-width: 0;
      }

      > .icon-button {
        align-self: center;
      }

      &:last-child:has(> app-field) {
        margin-bottom: var(--space-2);
      }
    }

    .code {
      display: flex;
      flex: none;
      gap: var(--space-2);
      align-items: center;
      width: auto;
      margin: var(--space-2) calc(-1 * var(--space-2)) var(--space-2) var(--space-4);
    }

    img {
      width: 24px;
      border-radius: 3px;
    }
  `,
})
export class AccountSettingsPage {
  private readonly dialogs = inject(DialogService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly profile = injectProfile();

  /**
   * Starts with empty lists so that the computed values below can search them before anything has
   * loaded.
   */
  private readonly lookups = signal<Lookups>({ countries: [], currencies: [], states: {} });
  /**
   * Calling the builder with no data gives the signal its full shape from the start, so the rows
   * can be built before the load ends.
   */
  private readonly choices = signal(staticChoices({}, ''));
  /** The code alone does not say which of the countries that share it was picked. */
  private readonly pickedPhoneCountry = signal<Country | undefined>(undefined);

  protected readonly isClient = this.profile.isClient;
  protected readonly draft = injectDraft({ load: () => this.loadData() });
  /**
   * Fields are initialised from top to bottom, so isClient has to stay above this line, and the
   * profile above isClient. The rules are chosen once and do not change while the page is open.
   */
  protected readonly marks = injectMarks(this.isClient ? CLIENT_RULES : NAME_RULES);
  protected readonly isPaymentMethodEnabled = computed(() => !!this.state.globalState.user.has_clientpay_no_paypal);

  /**
   * An empty code is displayed as that of the USA, but the record itself is not changed by this.
   */
  protected readonly phoneCode = computed(() => this.draft.record().phone_code || User.USA_PHONE_CODE);
  /**
   * An explicit pick wins over the look-up by code. After picking Canada, which shares its code
   * with the USA, the code alone would lead back to the American flag. The pick lives only in this
   * page, so a page opened anew goes by the code.
   */
  private readonly phoneCountry = computed(
    () => this.pickedPhoneCountry() ?? countryOfPhoneCode(this.lookups().countries, this.phoneCode()),
  );
  protected readonly phoneFlag = computed(() => flagOfCountry(this.phoneCountry()));
  private readonly selectedTimezone = computed(() => findById(this.choices().timezones, this.draft.record().timezone));

  /**
   * Each entry is built from the record and the lists together, so a list that arrives later turns
   * a bare id into a name and a flag. A currency that the list lacks is shown by its code: EUR
   * stays EUR when the currencies could not be loaded.
   */
  protected readonly pickers = computed(() => {
    const { country_id, currency } = this.draft.record();
    const { countries, currencies } = this.lookups();
    const country = findById(countries, country_id);
    return [
      { label: 'Country', value: country?.name, flag: flagOfCountry(country), open: () => this.openCountries() },
      {
        label: 'Currency',
        value: findById(currencies, currency)?.name ?? currency,
        flag: flagOf(currency ?? ''),
        open: () => this.openCurrencies(),
      },
    ].map((picker) => ({
      ...picker,
      whyLocked: `Before you can change your ${picker.label.toLowerCase()}, you must disconnect your payment method currently`,
    }));
  });

  /**
   * A client's rows return before any choice is read, so later changes to the lists do not rebuild
   * them.
   */
  protected readonly rows = computed(() => {
    if (this.isClient) return CLIENT_ROWS;
    const { dateFormats, measurements } = this.choices();
    // Read here and captured by the link below, so a change of the selected timezone rebuilds the
    // rows and with them the link's text.
    const timezone = this.selectedTimezone();
    return [
      text('business_name', 'Business name'),
      text('address', 'Address'),
      text('city', 'City'),
      text('state', 'State/province'),
      text('zip', 'Zip/postal code'),
      slot('pickers'),
      slot('phone'),
      heading(),
      link('Timezone', () => this.openTimeZones(), {
        value: () => (timezone ? timezoneText(timezone) : 'No timezone selected'),
      }),
      select('date_format', 'Date format', dateFormats),
      select('measurement', 'Measurement system', measurements),
    ];
  });

  /**
   * A failed check ends here and nothing is sent; the marks then hold the fields that are wrong.
   */
  protected saveProfile(): void {
    if (this.marks.check(this.draft.record)) void this.profile.save(this.draft);
  }

  /**
   * Cancelling the dialog and picking the same country again both leave the record as it is. A
   * picked country without a phone code falls back to the code of the USA.
   */
  protected async openPhoneCodes(): Promise<void> {
    const country = await this.pickCountry(this.phoneCountry()?.id, true);
    if (!country) return;
    this.pickedPhoneCountry.set(country);
    this.draft.record().phone_code = country.phone_code || User.USA_PHONE_CODE;
  }

  private async openCountries(): Promise<void> {
    const country = await this.pickCountry(this.draft.record().country_id, false);
    // Only the keys that the helper returns are overwritten. The country id is one of them in each
    // case; the currency stays when the list lacks the new country's one, and the state is
    // replaced only for Australia, by the first of its states.
    if (country) Object.assign(this.draft.record(), onCountryChange(country, this.lookups()));
  }

  /** Nothing when the choice stays as it was. */
  private async pickCountry(selectedId = '', isPhoneCode: boolean): Promise<Country | undefined> {
    const { countries } = this.lookups();
    const country = await this.dialogs.open(CountrySingleSelectionComponent, { countries, selectedId, isPhoneCode });
    // Both ids are compared as text, so 5 and '5' count as the same choice. A cancelled dialog
    // gives no country, and the result is undefined in that case too.
    return String(country?.id) === String(selectedId) ? undefined : country;
  }

  private async openCurrencies(): Promise<void> {
    const inputs = { currencies: this.lookups().currencies, selectedId: this.draft.record().currency };
    const currency = await this.dialogs.open(CurrencySingleSelectionComponent, inputs);
    if (currency) this.draft.record().currency = currency.id;
  }

  /**
   * The dialog gets the selected entry itself, where the other pickers pass an id. The record
   * stores just the id of the result, from which selectedTimezone finds the entry again.
   */
  private async openTimeZones(): Promise<void> {
    const inputs = { timezones: this.choices().timezones, selectedTimezone: this.selectedTimezone() };
    const timezone = await this.dialogs.open(TimezoneSelectionComponent, inputs);
    if (timezone) this.draft.record().timezone = timezone.id;
  }

  private async loadData(): Promise<ProfileForm> {
    // The four loads run at the same time. The profile has no catch of its own, so its failure
    // fails the whole load: without the form there is nothing to edit.
    const [{ form, staticData }, currencies, countries, states] = await Promise.all([
      this.profile.load(),
      // A failed look-up leaves its picker empty; the other fields can still be edited.
      this.userService.getSignUpCurrencyData().catch(this.toast.failure),
      this.userService.getCountryData().catch(this.toast.failure),
      this.userService.getStateData().catch(this.toast.failure),
    ]);
    this.lookups.set({ currencies: currencies ?? [], countries: countries ?? [], states: states ?? {} });
    // The stored measurement is needed to build the ids. With the systems Metric and Imperial and
    // a stored 'Imperial', the ids become '0' and 'Imperial', so the stored value matches an
    // option.
    this.choices.set(staticChoices(staticData, form.measurement));
    // A business without a phone code starts with the Australian one in its draft, put into a copy
    // so that the loaded form stays untouched. A client's form is passed on as it came.
    return this.isClient ? form : { ...form, phone_code: form.phone_code || User.AUSTRALIA_PHONE_CODE };
  }
}

export const SettingAccountPageModule: Routes = [{ path: '', component: AccountSettingsPage }];
