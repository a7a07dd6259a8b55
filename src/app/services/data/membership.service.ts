import { inject, Service } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { injectRun, MAY_BE_DONE, Step } from '#core/feedback/run';
import { businessNow } from '#core/format/business-time';
import { isSet } from '#core/format/checks';
import { formatDate } from '#core/format/dates';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Client } from '#core/models/clients/client';
import { ClientMembership } from '#core/models/services/client-membership';
import { MembershipPaymentPeriod } from '#core/models/services/membership-payment-period';
import { ApiActionResult } from '#core/models/api-reply';
import { BusinessService } from '#core/rules/business.service';
import { formatMemberships } from './holding-format';
import { MembershipRequests } from './membership-requests';

type Held = Pick<ClientMembership, 'id'> & Partial<Pick<ClientMembership, 'clientpay_connected'>>;

const ACCEPT_OR_CLOSE = { yes: 'Accept', no: 'Close' };

const unlinkedWarning = (change: string) =>
  `Please note that since this membership isn't connected to the recurring payment, ${change} will also need to be applied on the payment schedule separately.`;

/**
 * Membership templates, and the memberships that clients hold. The `on…` flows ask, send and tell; they resolve with
 * whether the change was made, and mark the managed client's memberships stale.
 */
@Service()
export class MembershipService extends MembershipRequests {
  private readonly alert = inject(AlertService);
  private readonly business = inject(BusinessService);
  private readonly price = injectPrice();
  private readonly run = injectRun();

  getMembershipClientsFormat = (records: unknown, isActive = false, isHolders = false) =>
    formatMemberships(records, {
      price: this.price,
      hasDebitSuccess: this.business.isIncludeDebitSuccess(),
      isActive,
      isHolders,
    });

  /** The warning that a change must be repeated on the payment schedule: '' for none, nothing if the check failed. */
  async getWarning(id: string, change: string): Promise<string | undefined> {
    const check = await this.run.load(() => this.getWarningBeforeEdit(id));
    return check && (isSet(check.need_also_change_payment_message) ? unlinkedWarning(change) : '');
  }

  /** Whether the change may go ahead. `change` is worded like "pausing the membership". */
  async openWaringBeforeSave(id: string, change: string): Promise<boolean> {
    const message = await this.getWarning(id, change);
    if (!message) return message === '';
    return !!(await this.alert.confirm({ header: 'Warning!', message, ...ACCEPT_OR_CLOSE }));
  }

  /** Follows the caller's own dialog, which may have chosen a later date. */
  async onCancelConfirm(membership: Held, date?: string | null): Promise<boolean> {
    const warning = await this.getWarning(membership.id, 'cancelling this membership');
    if (warning === undefined) return false;
    // prettier-ignore
    const message = membership.clientpay_connected && this.business.isIncludePaysmart()
      ? html`Cancelling this membership will not make any changes on the client's current active Paysmart Payments. <p>&nbsp;</p><p>${warning}</p>`
      : warning;
    return this.change({
      removes: true,
      ask: warning ? { header: 'Cancel membership', message, ...ACCEPT_OR_CLOSE } : undefined,
      send: () => this.cancelClientMembership(membership.id, date),
      done: 'Membership cancellation request processed',
      refused: 'Unable to cancel membership',
    });
  }

  async onResume(membership: Held, client: Pick<Client, 'first' | 'last'>): Promise<boolean> {
    const schedule = await this.run.load(() => this.getPaymentPeriods(membership.id));
    if (!schedule) return false;
    const next = Object.values(schedule.recurring_items ?? {})
      .map((period) => new MembershipPaymentPeriod(period).period_start)
      .find((start) => start > businessNow());
    const from = next ? formatDate(next, 'dd MMMM, yyyy') : 'now';
    // prettier-ignore
    const message = html`Are you sure you want to resume this membership for ${client.first} ${client.last}? Starting from ${from}, the membership will continue as per normal.`;
    return this.change({
      ask: { header: 'Resume membership', message },
      send: () => this.resumeClientMembership(membership.id),
      done: 'Membership has been successfully resumed',
      refused: 'Unable to resume membership',
    });
  }

  onRemovePause = (membership: Held) =>
    this.change({
      ask: { header: 'Remove pause', message: 'Are you sure you want to remove pause settings for this membership?' },
      send: () => this.resumeClientMembership(membership.id),
      done: 'Membership has been removed pause settings',
      refused: 'Unable to resume membership',
    });

  /** `gateway` is its display name. The business's gateway decides on the request, whatever the wording. */
  onRemoveLinkedPaymentSchedule(
    membership: Held,
    client: Pick<Client, 'id'>,
    gateway: string,
    hasPaysmartWording = false,
  ): Promise<boolean> {
    const isPaysmart = this.business.isIncludePaysmart();
    const name = isPaysmart ? 'paysmart' : gateway;
    // prettier-ignore
    const message = hasPaysmartWording
      ? html`Removing the Paysmart linked recurring payments with this membership will not make any changes on the client's current active Paysmart Payments.<br/> It will not remove the membership itself. Do you wish to proceed?'`
      : `This will only remove ${gateway} schedule linked with this membership. It will not remove the membership itself. Do you wish to proceed?`;
    return this.change({
      removes: true,
      ask: { header: `Remove ${gateway} payment schedule`, message },
      send: () =>
        isPaysmart
          ? this.removeLinkedPaysmartSchedule(client.id, membership.id)
          : this.removeLinkedPaymentSchedule(membership.id),
      changes: ['holdings', 'money', 'method'],
      done: `Membership has been removed linked ${name} payment schedule`,
      refused: `Unable to remove linked ${name} payment schedule`,
    });
  }

  private async change(step: Omit<Step<ApiActionResult>, 'expect'>): Promise<boolean> {
    return !!(await this.run({ changes: ['holdings', 'money'], lost: MAY_BE_DONE, ...step, expect: 'success' }));
  }
}
