import { inject } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Client } from '#core/models/clients/client';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { ClientMembership } from '#core/models/services/client-membership';
import { StateService } from '#core/state/state.service';
import { PaymentFormsService } from '#payment-methods/widgets/payment-forms.service';
import { preClientDebitsuccessSettings } from '#payments/data/gateway-forms';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import { MembershipService } from '#services/data/membership.service';
import { debitsuccessStatus, ClientGatewayStatus } from '../data/client-gateway-status';
import { firstPaymentDay } from '../data/membership-periods';
import { gatewayWord } from '../data/membership-texts';
import { MembershipSetupLinkedPaymentScheduleComponent } from './setup-linked.dialog';

/** Links a membership to a payment schedule of the business's gateway. Resolves with whether it was linked. */
export function injectSetupLinked() {
  const alert = inject(AlertService);
  const dialogs = inject(DialogService);
  const forms = inject(PaymentFormsService);
  const gateways = inject(PaymentGatewayService);
  const membershipService = inject(MembershipService);
  const state = inject(StateService);
  const toast = inject(ToastService);
  const run = injectRun();
  const gateway = () => state.globalState.user.payment_gateway;

  async function confirm(membership: ClientMembership, client: Client): Promise<boolean> {
    const inputs = { membership, client, setLinkedStr: gatewayWord(gateway()) };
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

  return async (held: ClientMembership, client: Client, known: ClientGatewayStatus): Promise<boolean> => {
    const answer = await run.load(() => membershipService.getScheduleItems(held.id));
    if (!answer || gateway() === PaymentGateway.PAYSMART) return false;
    if (gateway() !== PaymentGateway.DEBITSUCCESS) return confirm(held, client);

    const periods = answer.recurring_items;
    if (periods?.length === 0) {
      await alert.info('Unable to link recurring payment', 'Debitsuccess Integration');
      return false;
    }
    const status = await withRecord(known, client);
    if (status?.isDebitsuccessConnected) return confirm(held, client);
    if (!status || !periods) return false;

    const membership = Object.assign(new ClientMembership(held), { start_date: firstPaymentDay(periods) });
    const settings = preClientDebitsuccessSettings(status.paymentGatewaySettings ?? {});
    if (!(await forms.openDebitsuccessForm(client.id, settings, { isAdd: true, membership }))) return false;
    toast.info(`Membership has been set linked ${gatewayWord(gateway())} payment schedule`);
    return true;
  };
}
