import { inject } from '@angular/core';
import { isSameId } from '#core/base/records-by-id';
import { DialogService } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { injectRun, MAY_BE_DONE } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { ClientMembership } from '#core/models/services/client-membership';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { DateDialog } from '#core/ui/form/date.dialog';
import { MembershipService } from '#services/data/membership.service';
import { ListMode } from '../data/changes';
import { isStartRefused, START_DATE_MESSAGE } from '../data/membership-rules';
import { MembershipCancelComponent } from './membership-cancel.dialog';
import { MembershipPauseComponent } from './membership-pause.dialog';

type Action = (membership: ClientMembership, client: Client, gatewayWord?: string) => Promise<ListMode | undefined>;

const changed = (isDone: unknown, mode: ListMode = 'active') => (isDone ? mode : undefined);

/** What the card and the editor can do to a membership. Each resolves with the list that it changed, if any. */
export function injectMembershipActions() {
  const business = inject(BusinessService);
  const dialogs = inject(DialogService);
  const membershipService = inject(MembershipService);
  const state = inject(StateService);
  const run = injectRun();

  const pause: Action = async (membership, client) =>
    changed(await dialogs.open(MembershipPauseComponent, { membership, client }));

  return {
    pause,
    editPause: pause,
    removePause: async (membership) => changed(await membershipService.onRemovePause(membership)),
    resume: async (membership, client) => changed(await membershipService.onResume(membership, client)),

    async cancel(membership) {
      const choice = await dialogs.open(MembershipCancelComponent, { membership }, { shape: 'popup', isLocked: true });
      return changed(
        choice && (await membershipService.onCancelConfirm(membership, choice.cancellationDate)),
        'all_mode',
      );
    },

    async remove_scheduled_cancellation({ id }) {
      const outcome = await run.outcome({
        ask: {
          header: 'Remove scheduled cancellation',
          message: 'Are you sure you want to remove scheduled cancellation?',
          yes: 'Accept',
          no: 'Close',
        },
        send: () => membershipService.removeScheduledCancellationDate(id),
        expect: 'success',
        done: 'Removed scheduled cancellation',
        lost: MAY_BE_DONE,
        changes: ['holdings', 'money'],
      });
      // Refused when the cancellation day has come: the membership is in the history now.
      if (outcome.is === 'refused') state.changed('holdings', 'money');
      return changed(outcome.is === 'done', 'all_mode');
    },

    async date(membership, client) {
      const day = await dialogs.open(DateDialog, {
        title: 'Change membership start date',
        label: 'Start date',
        date: membership.start_date,
        validate: (start: string) =>
          isStartRefused(start, membership, client, state.globalState.user) && START_DATE_MESSAGE,
        save: (start_date: string) =>
          run({
            send: () => membershipService.saveStartDate({ id: membership.id, start_date }),
            expect: 'success',
            done: 'Membership has been changed start date',
            refused: 'Unable to change membership start date',
            changes: ['holdings', 'money'],
          }),
      });
      return changed(day);
    },

    async delete({ id }, { first, last }) {
      // prettier-ignore
      const message = html`Are you sure you want to remove this Membership for ${first} ${last}?<br/><strong>Warning: This will also remove all of the past related charges for this membership</strong>`;
      const done = await run({
        removes: true,
        ask: { header: 'Remove membership', message },
        send: () => membershipService.deleteClientMembership(id),
        expect: 'success',
        done: 'Membership successfully removed',
        refused: 'Unable to delete membership',
        changes: ['holdings', 'money'],
      });
      return changed(done, 'history');
    },

    async removeLinked(membership, client, gatewayWord = '') {
      const { management } = state.clientsState;
      const isPaysmart = business.isIncludePaysmart();
      if (!(await membershipService.onRemoveLinkedPaymentSchedule(membership, client, gatewayWord, isPaysmart)))
        return undefined;
      if (isPaysmart && isSameId(management.currentItem?.id, client.id)) {
        const force_clientpay_type = PaymentGateway.CLIENT_PAYSMART_BANK_ACCOUNT_TYPE;
        management.currentItem = Object.assign(new Client(), management.currentItem, { force_clientpay_type });
      }
      return changed(true);
    },
  } satisfies Record<string, Action>;
}
