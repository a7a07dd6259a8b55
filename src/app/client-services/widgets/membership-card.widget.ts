import { booleanAttribute, Component, computed, input } from '@angular/core';
import { withoutTags } from '#core/format/plain-text';
import { Client } from '#core/models/clients/client';
import { ClientMembershipDetail } from '#core/models/services/client-membership';
import { Badge } from '#core/ui/display/badge';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { injectMenu } from '#core/ui/layout/menu';
import { injectCurrency } from '#payments/data/currency';
import { ListMode } from '../data/changes';
import { ClientGatewayStatus } from '../data/client-gateway-status';
import {
  hasLinkedSchedule,
  isCollected,
  MembershipAction,
  membershipFlags,
  membershipMenu,
} from '../data/membership-rules';
import * as texts from '../data/membership-texts';
import { isSharedWithOthers } from '../data/sharing';
import { MembershipScheduleComponent } from './credit-schedule.dialog';
import { HoldingCard } from './holding-card';
import { HoldingCredits } from './holding-credits.widget';
import { HoldingMark } from './holding-mark.widget';
import { injectMembershipActions } from './membership-actions';
import { MembershipRecurringPaymentScheduleComponent } from './periods-editor.dialog';
import { injectSetupLinked } from './setup-linked';
import { SharedFamilyTooltipPipe } from './shared-family-tooltip.pipe';

/** A membership that a client holds, and the way to every change of it. */
@Component({
  selector: 'app-membership-client-item',
  imports: [Badge, Hint, HoldingCredits, HoldingMark, ListRow, PlainPipe, SharedFamilyTooltipPipe],
  templateUrl: './membership-card.widget.html',
  styleUrl: './holding-card.scss',
})
export class MembershipClientItemComponent extends HoldingCard<ClientMembershipDetail> {
  /** As `getMembershipClientsFormat` gives it. */
  readonly membership = input.required<ClientMembershipDetail>();
  /** In a client's record. */
  readonly isClientManagement = input(false, { transform: booleanAttribute });
  readonly gatewayStatus = input<ClientGatewayStatus>({});

  private readonly actions = injectMembershipActions();
  private readonly openOptions = injectMenu();
  private readonly setupLinked = injectSetupLinked();
  private readonly holder = computed(() => this.client() ?? new Client({ id: this.membership().client_id }));
  private readonly view = computed(() => ({
    ...this.gatewayStatus(),
    gateway: this.state.globalState.user.payment_gateway ?? '',
    isActive: this.isActive(),
    isViewActiveClient: this.isViewActiveClient(),
  }));
  private readonly setLinkedStr = computed(() => texts.gatewayWord(this.view().gateway));

  protected readonly currency = injectCurrency();
  protected readonly title = computed(
    () => this.membership()[this.isViewActiveClient() ? 'client_name' : 'membership_name'],
  );
  protected readonly isNameChanges = computed(() => {
    const { original_name, membership_name } = this.membership();
    return !this.isViewActiveClient() && !!original_name && original_name !== membership_name;
  });
  protected readonly status = computed(() =>
    texts.isScheduledPause(this.membership()) ? 'scheduled pause' : this.membership().type,
  );
  protected readonly pauseTooltip = computed(() => texts.pauseTooltip(this.membership()));
  protected readonly cancelDateTooltip = computed(() =>
    this.isActive() ? texts.cancelDateTooltip(this.membership()) : '',
  );
  protected readonly isShared = computed(() => isSharedWithOthers(this.membership().share_with, this.viewerId()));
  protected readonly isLinked = computed(() => hasLinkedSchedule(this.membership()));
  protected readonly hasSchedule = computed(
    () => this.isActive() && !!this.membership().clientpay_recurring_payment_id,
  );
  protected readonly price = computed(() => {
    const { owing, termPeriodStr } = this.membership();
    return this.currency.price(owing) + (termPeriodStr ? `/${termPeriodStr}` : '');
  });
  protected readonly details = computed(() => {
    const held = this.membership();
    const added = this.isViewActiveClient() ? `Added: ${withoutTags(held.date_added)}` : '';
    return [
      ...withoutTags(held.durationStr).split('\n'),
      added,
      texts.minimalTermText(held, this.view().gateway),
    ].filter(Boolean);
  });
  protected readonly credits = computed(() =>
    [false, true].map((isClass) => ({
      isClass,
      label: isClass ? 'Classes' : 'Sessions',
      text: texts.membershipCredits(this.membership(), isClass, this.isViewActiveClient()),
    })),
  );

  protected async onClick(): Promise<void> {
    const heading = this.title() + (this.pauseTooltip() && ` (${this.pauseTooltip()})`);
    const entries = membershipMenu(this.membership(), this.view());
    const action = await this.openMenu(heading, entries, this.isViewActiveClient() ? this.client() : undefined);
    if (action) this.askRefresh(await this.perform(action));
  }

  protected async openEditor(viewOnly: boolean): Promise<undefined> {
    const memberships = this.list();
    if (!memberships) return;
    const result = await this.dialogs.open(MembershipRecurringPaymentScheduleComponent, {
      ...membershipFlags(this.membership(), this.view()),
      membership: this.membership(),
      memberships,
      client: this.holder(),
      isDebitsuccessConnected: isCollected(this.membership(), this.view()),
      setLinkedStr: this.setLinkedStr(),
      viewOnly,
    });
    this.askRefresh(result && (result.mode ?? 'active'));
  }

  protected async openCredits(isClass: boolean): Promise<void> {
    const [membership, list] = [this.membership(), this.list()];
    const inputs = { membership, renew: list && (() => list.renew(membership)), isClass, isActive: this.isActive() };
    this.askRefresh((await this.dialogs.open(MembershipScheduleComponent, inputs)) && 'active');
  }

  private async perform(action: MembershipAction): Promise<ListMode | undefined> {
    const held = this.membership();
    const client = this.holder();
    const list = this.list();
    const word = this.setLinkedStr();
    if (action === 'edit') return this.openEditor(false);
    if (action === 'setupLinked')
      return list && (await this.setupLinked(held, client, this.gatewayStatus(), list)) ? 'active' : undefined;
    if (action !== 'linkedOptions') return this.actions[action](held, client);
    const option = await this.openOptions('', [
      { key: 'remove', label: `Remove ${word} payment schedule`, icon: 'unlink-outline', isDanger: true },
      { key: 'view', label: `View ${word} payment schedule`, icon: 'eye-outline' },
    ]);
    return option && (option === 'view' ? this.openEditor(false) : this.actions.removeLinked(held, client, word));
  }
}
