import { inject } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Client } from '#core/models/clients/client';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { ClientMembershipDetail } from '#core/models/services/client-membership';
import { ListState } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { injectPrice } from '#core/ui/display/price.pipe';
import { PaymentFormsService } from '#payment-methods/widgets/payment-forms.service';
import { preClientDebitsuccessSettings } from '#payments/data/gateway-forms';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { MembershipService } from '#services/data/membership.service';
import { debitsuccessStatus, ClientGatewayStatus } from '../data/client-gateway-status';
import { firstPaymentDay } from '../data/membership-periods';
import { gatewayWord } from '../data/membership-texts';
import { MembershipSetupLinkedPaymentScheduleComponent } from './setup-linked.dialog';

type Memberships = ListState<ClientMembershipDetail>;

/** Links a membership to a payment schedule of the business's gateway. Resolves with whether it was linked. */
export function injectSetupLinked() {
  const alert = inject(AlertService);
  const dialogs = inject(DialogService);
  const forms = inject(PaymentFormsService);
  const gateways = inject(PaymentGatewayService);
  const loader = inject(LoaderService);
  const membershipService = inject(MembershipService);
  const price = injectPrice();
  const state = inject(StateService);
  const toast = inject(ToastService);
  const run = injectRun();
  const gateway = () => state.globalState.user.payment_gateway;

  /** For a form that names the price, and may stay open for a while: asks when that is no longer the membership's. */
  function priceCheck(held: ClientMembershipDetail, list: Memberships): () => Promise<unknown> {
    const amountOf = ({ owing, termPeriodStr }: ClientMembershipDetail) => `${price(owing)} per ${termPeriodStr}`;
    return async () => {
      const now = await loader.hold(() => list.renew(held)).catch(toast.failure);
      if (!now || amountOf(now) === amountOf(held)) return now;
      const message = html`The client will be charged <b>${amountOf(now)}</b>. Do you want to continue?`;
      return alert.confirm({ header: 'Payment amount', message });
    };
  }

  async function confirm(membership: ClientMembershipDetail, client: Client, list: Memberships): Promise<boolean> {
    const setLinkedStr = gatewayWord(gateway());
    const inputs = { membership, client, setLinkedStr, checkPrice: priceCheck(membership, list) };
    if (!(await dialogs.open(MembershipSetupLinkedPaymentScheduleComponent, inputs))) return false;
    if (client.paymentGateway === PaymentGateway.EZIDEBIT) void forms.openDebitContract(client);
    return true;
  }

  /** The list of a template's holders passes no gateway record, so it is loaded here. */
  async function withRecord(status: ClientGatewayStatus, { id }: Client): Promise<ClientGatewayStatus | undefined> {
    if (status.paymentGatewaySettings) return status;
    const record = await run.load(() => gateways.getClientDebitsuccess(id));
    return record && debitsuccessStatus(record.success || {});
  }

  return async (
    held: ClientMembershipDetail,
    client: Client,
    known: ClientGatewayStatus,
    list: Memberships,
  ): Promise<boolean> => {
    const answer = await run.load(() => membershipService.getScheduleItems(held.id));
    if (!answer || gateway() === PaymentGateway.PAYSMART) return false;
    if (gateway() !== PaymentGateway.DEBITSUCCESS) return confirm(held, client, list);

    const periods = answer.recurring_items;
    if (periods?.length === 0) {
      await alert.info('Unable to link recurring payment', 'Debitsuccess Integration');
      return false;
    }
    const status = await withRecord(known, client);
    if (status?.isDebitsuccessConnected) return confirm(held, client, list);
    if (!status || !periods) return false;

    const { id, owing, termPeriodStr } = held;
    const start_date = firstPaymentDay(periods);
    const membership = { id, owing, termPeriodStr, start_date, renew: priceCheck(held, list) };
    const settings = preClientDebitsuccessSettings(status.paymentGatewaySettings ?? {});
    if (!(await forms.openDebitsuccessForm(client.id, settings, { membership }))) return false;
    toast.info(`Membership has been set linked ${gatewayWord(gateway())} payment schedule`);
    return true;
  };
}
