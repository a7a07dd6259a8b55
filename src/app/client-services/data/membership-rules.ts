import { businessNow } from '#core/format/business-time';
import { isPast, parseDate } from '#core/format/dates';
import { withoutTags } from '#core/format/plain-text';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { ClientMembership, ClientMembershipDetail } from '#core/models/services/client-membership';
import type { MenuEntry } from '#core/ui/layout/menu';
import { ClientGatewayStatus } from './client-gateway-status';
import { gatewayWord, isScheduledPause } from './membership-texts';

export const START_DATE_MESSAGE = 'Start date not be smaller than today';

/** What the card's menu and the editor's foot both offer. */
export type LifecycleAction =
  'cancel' | 'remove_scheduled_cancellation' | 'pause' | 'removePause' | 'editPause' | 'resume';
export type MembershipAction = LifecycleAction | 'linkedOptions' | 'setupLinked' | 'edit' | 'date' | 'delete';

export interface MembershipView extends ClientGatewayStatus {
  /** The business's gateway; empty without one. */
  readonly gateway: string;
  readonly isActive: boolean;
  readonly isViewActiveClient?: boolean;
}

interface LifecycleView {
  readonly isDebitsuccessConnected?: boolean;
  readonly isShowPause: boolean;
  readonly isShowPauseOption: boolean;
}

const { DEBITSUCCESS, EZIDEBIT, PAYSMART, STRIPE, STRIPE_GOCARDLESS } = PaymentGateway;

const isSpecial = (gateway: string | undefined) => gateway === PAYSMART || gateway === DEBITSUCCESS;

export const hasLinkedSchedule = (held: ClientMembership) =>
  !!(held.clientpay_recurring_payment_id || held.clientpay_debitsuccess_schedule_id);

/** Paysmart and DebitSuccess run a connected membership's schedule themselves, so its dates can't be changed here. */
export function membershipFlags(held: ClientMembership, { gateway, isActive }: MembershipView, now = businessNow()) {
  const isFree = isActive && !(isSpecial(gateway) && held.clientpay_connected);
  return {
    isShowChangeStartDate: isFree && parseDate(held.start_date) > now,
    isShowPause: isFree && !held.is_paused && !held.pause_date_from && !held.pause_date_to,
    isShowPauseOption: isFree && isScheduledPause(held),
  };
}

/**
 * DebitSuccess collects from the client, so a connected membership is neither cancelled nor priced here. Until the client's
 * account there is known, and where staff may not see it, the membership itself tells.
 */
export const isCollected = (
  { clientpay_connected }: ClientMembership,
  { gateway, isDebitsuccessConnected }: Pick<MembershipView, 'gateway' | 'isDebitsuccessConnected'>,
): boolean => isDebitsuccessConnected ?? (gateway === DEBITSUCCESS && clientpay_connected);

/** A gateway can't collect for days that are over. */
export function isStartRefused(
  day: string,
  held: ClientMembership,
  client: { readonly force_clientpay_type?: string } | undefined,
  user: { readonly payment_gateway?: string; readonly has_clientpay_no_paypal?: unknown },
): boolean {
  const isLinked = isSpecial(user.payment_gateway)
    ? held.clientpay_connected
    : !!client?.force_clientpay_type && !!held.clientpay_recurring_payment_id;
  return !!day && !!user.has_clientpay_no_paypal && isLinked && isPast(parseDate(day));
}

export function lifecycleEntries(held: ClientMembership, view: LifecycleView): MenuEntry<LifecycleAction>[] {
  return shownOf<LifecycleAction>([
    {
      key: 'cancel',
      label: 'Cancel',
      icon: 'ban-outline',
      isDanger: true,
      shown: !(view.isDebitsuccessConnected && held.clientpay_connected),
    },
    {
      key: 'remove_scheduled_cancellation',
      label: 'Remove scheduled cancellation',
      icon: 'arrow-undo-outline',
      shown: !!held.schedule_cancellation_date,
    },
    { key: 'pause', label: 'Pause', icon: 'pause-outline', shown: view.isShowPause },
    { key: 'removePause', label: 'Remove pause', icon: 'arrow-undo-outline', shown: view.isShowPauseOption },
    { key: 'editPause', label: 'Change pause', icon: 'pause-outline', shown: view.isShowPauseOption },
    { key: 'resume', label: 'Resume', icon: 'play-outline', shown: !!held.is_paused },
  ]);
}

export function membershipMenu(
  held: ClientMembershipDetail,
  view: MembershipView,
  now = businessNow(),
): MenuEntry<MembershipAction>[] {
  if (!view.isActive) return [{ key: 'delete', label: 'Delete', icon: 'trash-outline', isDanger: true }];
  const flags = membershipFlags(held, view, now);
  return shownOf<MembershipAction>([
    ...linkEntries(held, view),
    { key: 'edit', label: 'Edit', icon: 'create-outline', shown: !held.is_paused },
    { key: 'date', label: 'Change start date', icon: 'calendar-outline', shown: flags.isShowChangeStartDate },
    ...lifecycleEntries(held, { ...flags, isDebitsuccessConnected: isCollected(held, view) }),
  ]);
}

function linkEntries(held: ClientMembershipDetail, view: MembershipView): MenuEntry<MembershipAction>[] {
  const icon = 'link-outline';
  if (view.isViewActiveClient) {
    const label = withoutTags(held.recurring_connected);
    const key = held.isSetupLinked ? 'setupLinked' : 'linkedOptions';
    return [{ key, label, icon, shown: !!label && label !== '(paid in advance)' }];
  }
  if (held.upfront_paid || !canLink(view)) return [];
  const word = gatewayWord(view.gateway);
  if (hasLinkedSchedule(held)) return [{ key: 'linkedOptions', label: `Linked ${word} payment options`, icon }];
  const shown = held.owing > 0 && !held.isLinkedPaymentGateway && !isSetupHidden(held, view);
  return [{ key: 'setupLinked', label: `Setup linked ${word} payment schedule`, icon, shown }];
}

function canLink({ gateway, isStripeConnected, isEzidebitConnected }: MembershipView): boolean {
  if (gateway === STRIPE) return !!isStripeConnected;
  if (gateway === EZIDEBIT) return !!isEzidebitConnected;
  return !!gateway && gateway !== STRIPE_GOCARDLESS && !gateway.toLowerCase().includes(PAYSMART);
}

/** What DebitSuccess can't schedule. */
function isSetupHidden(held: ClientMembership, view: MembershipView): boolean {
  if (!view.gateway.toLowerCase().includes(DEBITSUCCESS)) return false;
  const period = String(held.term_period);
  if (period === RecurringPeriod.DAY_NUM_TYPE || period === RecurringPeriod.WEEK3_NUM_TYPE) return true;
  if (!view.isDebitsuccessConnected) return false;
  const hasMinimalTerm = held.minimal_term > 0;
  if (!view.isDebitsuccessAllowSubAccount && (!held.unlimited_membership || hasMinimalTerm)) return true;
  return hasMinimalTerm && !!(view.isDebitMainRecurringExists || view.isDebitSubRecurringExists);
}

const shownOf = <Key extends string>(entries: MenuEntry<Key>[]) => entries.filter(({ shown }) => shown !== false);
