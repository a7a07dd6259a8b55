import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { MembershipRecurringPaymentScheduleComponent } from '#client-services/widgets/periods-editor.dialog';
import { findById } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun, Step } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { injectPrice } from '#core/ui/display/price.pipe';
import { fullName } from '#core/format/words';
import { Trainer } from '#core/models/account/trainer';
import { ApiActionResult } from '#core/models/api-reply';
import { Client } from '#core/models/clients/client';
import { DebitsuccessClientSettings, DebitsuccessSubAccount } from '#core/models/payments/debitsuccess-record';
import { ClientMembershipDetail } from '#core/models/services/client-membership';
import { toBoolean } from '#core/models/value-parsers';
import { BusinessService } from '#core/rules/business.service';
import { listState } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { Fact, Facts } from '#core/ui/display/facts';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { PaymentFormsService } from '#payment-methods/widgets/payment-forms.service';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { isPresent } from '#payments/data/stored-method';
import { MembershipService } from '#services/data/membership.service';
import { customerFacts, scheduleRows, suspensionRows } from '../data/debitsuccess-account';
import { AccountCategory } from '../debitsuccess/account-category.widget';
import { ClientsDebitsuccessRecurringPaymentComponent } from '../debitsuccess/schedule.dialog';
import { SubAccount } from '../debitsuccess/sub-account.widget';
import { ClientsDebitsuccessSuspensionConfirmComponent } from '../debitsuccess/suspension-confirm.dialog';
import { ClientsDebitsuccessSuspensionNoteComponent } from '../debitsuccess/suspension-note.dialog';
import { ClientsDebitsuccessSuspensionComponent } from '../debitsuccess/suspension.dialog';

/** A client's DebitSuccess account. It stands under `app-stored-method-panel`, and is empty without a stored method. */
@Component({
  selector: 'app-clients-debitsuccess-integration-component',
  imports: [AccountCategory, Card, Facts, Hint, IonButton, IonIcon, ListRow, SubAccount],
  templateUrl: './debitsuccess-integration.widget.html',
  styles: `
    .refresh {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding-inline: var(--space-2);
      border-top: 1px solid var(--line);
    }

    .add {
      margin: var(--space-3) var(--gutter);
    }
  `,
})
export class ClientsDebitsuccessIntegrationComponent {
  readonly client = input.required<Client>();
  /** The loaded record, out of its `success`. */
  readonly settings = input.required<DebitsuccessClientSettings>();
  readonly subAccounts = input<readonly DebitsuccessSubAccount[]>([]);
  /** The client's own view, which only shows. */
  readonly isClientRecurring = input(false, { transform: booleanAttribute });
  readonly triggerRefresh = output();

  private readonly business = inject(BusinessService);
  private readonly dialogs = inject(DialogService);
  private readonly forms = inject(PaymentFormsService);
  private readonly loader = inject(LoaderService);
  private readonly membershipService = inject(MembershipService);
  private readonly service = inject(PaymentGatewayService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly price = injectPrice();
  private readonly run = injectRun();

  protected readonly isNoCard = computed(() => !isPresent(this.settings().clientpay_data));
  protected readonly recurringPayments = computed(() => scheduleRows(this.settings(), this.price));
  protected readonly suspensions = computed(() => suspensionRows(this.settings(), this.price));
  protected readonly summary = computed((): Fact[] => [
    { label: 'Account status:', value: 'Active', tone: 'success' },
    ...customerFacts(this.settings().ds_customer ?? {}),
    { label: 'Client name:', value: fullName(this.client()) },
    {
      label: 'Payment category:',
      value: this.isClientRecurring() && (this.settings().payment_category_name || 'No category selected'),
    },
  ]);
  protected readonly mayAdd = computed(() =>
    [Trainer.FINANCES_CLIENTS_PERMISSION, Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION].every((right) =>
      this.business.trainerAllowed(right),
    ),
  );
  protected readonly onRefresh = () => this.triggerRefresh.emit();

  protected async onAddRecurring(): Promise<void> {
    const client = this.client();
    if (await this.dialogs.open(ClientsDebitsuccessRecurringPaymentComponent, { clientId: client.id }))
      await this.forms.openDebitContract(client);
  }

  protected onSuspendSchedule(id: string) {
    return this.remove({
      ask: {
        header: 'Confirmation',
        message: 'Are you sure you want to suspend this recurring schedule?',
      },
      send: () => this.service.suspendRecurringPayment(this.client().id, id),
      expect: 'success',
      done: 'Recurring scheduled suspended',
      refused: (error) => error || 'Unable to suspend this recurring schedule',
    });
  }

  protected async onPreAddSuspension(): Promise<void> {
    const choice = toBoolean(this.settings().has_membership_connected)
      ? await this.dialogs.open(ClientsDebitsuccessSuspensionConfirmComponent, {}, { shape: 'popup' })
      : 'alone';
    if (choice === 'together') return this.openRecurringPaymentSchedule();
    if (choice) await this.dialogs.open(ClientsDebitsuccessSuspensionComponent, { clientId: this.client().id });
  }

  protected openSuspensionNote(scheduleId: string, note: string): void {
    const inputs = { clientId: this.client().id, scheduleId, note };
    void this.dialogs.open(ClientsDebitsuccessSuspensionNoteComponent, inputs, { shape: 'popup', isLocked: true });
  }

  protected onDeleteSuspension(id: string) {
    // prettier-ignore
    const message = html`Are you sure you want to remove this suspension?<br /><b>Warning:</b> If you remove this suspension, debitsuccess will charge the client for all of the previously suspended/missed payments onto the next scheduled cycle in full (usually not recommended).`;
    return this.remove({
      ask: { header: 'Confirmation', message },
      send: () => this.service.deleteDebitsuccessSuspensionNote(this.client().id, id),
      done: 'Suspension removed',
    });
  }

  private async remove(step: Step<ApiActionResult>): Promise<void> {
    const { is } = await this.run.outcome({ ...step, removes: true, changes: ['method', 'holdings'] });
    // A colleague may have done it already.
    if (is === 'refused') this.state.changed('method', 'holdings');
  }

  private async openRecurringPaymentSchedule(): Promise<void> {
    const client = this.client();
    const linkedId = this.settings().ds_schedules?.[1]?.membership_client_id;
    const service = this.membershipService;
    const memberships = listState<ClientMembershipDetail>({ pageSize: 0 });
    const read = async () =>
      service.getMembershipClientsFormat(dataOf(await service.getClientMemberships(client.id, true)), true);
    await this.loader.hold(() => memberships.load(read));
    if (memberships.isFailed) return this.toast.danger(memberships.failure);
    const membership = findById(memberships.items, linkedId);
    if (!membership) {
      this.toast.danger('Membership no longer exists');
      return this.onRefresh();
    }
    const inputs = { membership, memberships, client, isDebitsuccessConnected: true };
    if (await this.dialogs.open(MembershipRecurringPaymentScheduleComponent, inputs)) this.state.changed('method');
  }
}
