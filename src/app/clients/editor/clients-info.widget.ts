/*
 * Prepares the state behind a client's form: the rows to show, the fields to mark as wrong, and
 * the actions for groups, password and custom fields. Row definitions come from `infoRows` and are
 * rebuilt when a signal they read changes. Groups and password are assigned directly on the record
 * held by the `client` input, while custom fields go back to the parent as a new value of the
 * `fields` model. Address checks and status changes are passed on to helpers that get the current
 * client.
 */
import { Component, computed, inject, input, model, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { withoutRecord, withRecord } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { isEmail } from '#core/format/checks';
import { formatDay } from '#core/format/day';
import { Trainer } from '#core/models/account/trainer';
import { Client, CustomField } from '#core/models/clients/client';
import { StateService } from '#core/state/state.service';
import { ListRow } from '#core/ui/display/list-row';
import { Field } from '#core/ui/form/field';
import { ReadRow } from '#core/ui/form/read-row';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { SettingRows, Slot } from '#core/ui/settings/setting-rows';
import { ClientRecord } from '../data/client-record';
import { ManageClientsGroupComponent } from '../widgets/manage-clients-group.dialog';
import { StatusSelect } from '../widgets/status-select.widget';
import { INVALID_EMAIL } from './client-payload';
import { CLIENT_STATUSES, injectClientStatus } from './client-status';
import { ClientsGroupsSelectionComponent } from './clients-groups-selection.dialog';
import { CustomFieldRow } from './custom-field.widget';
import { infoRows } from './info-rows';
import { LoginMail } from './login-mail.widget';
import { randomPassword } from './login-rows';

/** Every field of a client. Status, schedule and login e-mails go to the server at once, the rest with the editor's save. */
@Component({
  selector: 'app-clients-info-component',
  imports: [
    CustomFieldRow,
    Field,
    IonButton,
    IonIcon,
    ListRow,
    LoginMail,
    ReadRow,
    SettingRows,
    Slot,
    StatusSelect,
    TextDirective,
  ],
  templateUrl: './clients-info.widget.html',
})
export class ClientsInfoComponent {
  readonly client = input.required<ClientRecord>();
  readonly trainers = input<readonly Trainer[]>([]);
  readonly errorFields = input<ReadonlySet<string>>(new Set());
  readonly isInfoOnly = input(false);
  readonly hasQrCode = input(false);
  /** The business's custom fields with this client's values; nothing until they have loaded. */
  readonly fields = model<readonly CustomField[] | undefined>();
  /** Fields that an e-mail has changed on the server. */
  readonly triggerClient = output<Partial<Client>>();

  private readonly dialogs = inject(DialogService);
  private readonly state = inject(StateService);
  private readonly addressMarks = injectMarks<ClientRecord>([
    { field: 'email', isBroken: ({ email }) => !email, message: 'Please enter email address' },
    { field: 'email', isBroken: ({ email }) => !isEmail(email), message: INVALID_EMAIL },
  ]);
  protected readonly status = injectClientStatus('form');

  protected readonly CLIENT_STATUSES = CLIENT_STATUSES;
  protected readonly showAdditionalInfo = signal(false);
  /**
   * Merges the parent's errors with those of the local address check. The set holds a field once
   * even if both sources name it, as can happen with `email`.
   */
  protected readonly wrong = computed(() => new Set([...this.errorFields(), ...this.addressMarks.wrong()]));
  protected readonly rows = computed(() => {
    const { user, currencySign = '' } = this.state.globalState;
    // The first code that is not empty wins: the client's custom code, then the country's code,
    // then the user's own. With an empty custom code and a country code of 44 the prefix becomes
    // "+44"; without any code it stays empty, so no lone plus sign appears.
    const code = this.client().phone_code_custom || this.client().phone_code_country_id || user.dial_code;
    return infoRows({
      trainers: this.trainers(),
      dialCode: code ? `+${code}` : '',
      currencySign,
      hasQrCode: this.hasQrCode(),
      hasLogin: !this.state.brand.isSsoLoginEnabled,
      showAdditionalInfo: this.showAdditionalInfo(),
      // Wrapped in an arrow function so that `openGroups` keeps its `this` when a row calls it.
      openGroups: () => this.openGroups(),
    });
  });

  /**
   * Falls back to the raw text when formatting gives an empty result, so a value that cannot be
   * formatted still shows.
   */
  protected readonly longDate = (date: string) => formatDay(date, 'dd MMMM, yyyy') || date;
  /**
   * Held as a function value, the shape that `LoginMail` takes as its `checkAddress` input. The
   * check therefore runs when an e-mail is about to be sent, against the client of that moment.
   */
  protected readonly checkAddress = () => this.addressMarks.check(this.client());
  protected readonly onSaveStatus = (status: string) => this.status.onSaveStatus(this.client(), status);

  private async openGroups(): Promise<void> {
    const choice = await this.dialogs.open(ClientsGroupsSelectionComponent, { groups: this.client().groups_id });
    // The dialog gives no value when nothing was changed, and the groups then stay as they are. An
    // emptied choice is still an object, so it does clear them. The client is read again after the
    // wait, so the groups go to the record that is current by then.
    if (choice) this.client().groups_id = choice.groups;
  }

  protected manageGroups(): void {
    void this.dialogs.open(ManageClientsGroupComponent);
  }

  protected generatePassword(): void {
    this.client().password = randomPassword();
  }

  protected addField(fields: readonly CustomField[]): void {
    // Gives each existing id plus one, or 0 where the id is not a number, as one NaN would turn
    // the whole `Math.max` into NaN.
    const ids = fields.map(({ id }) => Number(id) + 1 || 0);
    // The current time in milliseconds serves as the id unless an existing one is as high or
    // higher. If the clock reads 1000 and the list already has id 1000, the new field gets 1001,
    // so two fields added within one millisecond stay distinct.
    this.fields.set([...fields, { id: String(Math.max(Date.now(), ...ids)), label: 'Custom Field', value: '' }]);
  }

  protected changeField(fields: readonly CustomField[], field: CustomField, changes: Partial<CustomField>): void {
    // The changes are spread last and so win over the old values; properties they leave out, such
    // as the id, stay the same.
    this.fields.set(withRecord(fields, { ...field, ...changes }, 'last'));
  }

  protected removeField(fields: readonly CustomField[], { id }: CustomField): void {
    this.fields.set(withoutRecord(fields, id));
  }
}
