import { Component, computed, inject, input, signal } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { isSet } from '#core/format/checks';
import { toCents } from '#core/format/money';
import { Client } from '#core/models/clients/client';
import { ClientMembership } from '#core/models/services/client-membership';
import { BusinessService } from '#core/rules/business.service';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { Card } from '#core/ui/layout/card';
import { Loaded } from '#core/ui/lists/loaded';
import { Period, periodsFrom } from '#payment-methods/data/period-rules';
import { PeriodActions, PeriodRows } from '#payment-methods/widgets/period-rows.widget';
import { MembershipService } from '#services/data/membership.service';
import { withPrice } from '../data/membership-periods';
import { FIRST_PERIODS_NOTE, ROLLOVER_NOTE } from '../data/membership-texts';
import { MembershipSkipPaymentPeriodComponent } from './skip-period.dialog';

/** The server lists no more periods than these. */
const LISTED = 12;

/** The payment periods of a membership, with their actions. */
@Component({
  selector: 'app-membership-payment-schedule-events',
  imports: [Card, Loaded, PeriodRows],
  template: `
    <app-loaded [slice]="loaded" [load]="load">
      <ng-template>
        <app-card heading="Payment schedule event" [note]="note()">
          <app-period-rows
            [(periods)]="loaded.setting"
            [actions]="actions"
            [clientName]="clientName()"
            [viewOnly]="viewOnly()"
          />
        </app-card>
      </ng-template>
    </app-loaded>
  `,
})
export class MembershipPaymentScheduleEventsComponent {
  readonly membership = input.required<ClientMembership>();
  readonly client = input.required<Client>();
  readonly viewOnly = input(false);

  private readonly dialogs = inject(DialogService);
  private readonly membershipService = inject(MembershipService);
  private readonly newPrice = signal<number | undefined>(undefined);

  readonly loaded = itemState<readonly Period[]>({ setting: [] });
  protected readonly clientName = computed(
    () => this.client().full_name || `${this.client().first} ${this.client().last}`,
  );
  protected readonly note = computed(() => {
    const { unlimited_membership, term_count = 0 } = this.membership();
    if (unlimited_membership) return ROLLOVER_NOTE;
    return term_count >= LISTED ? FIRST_PERIODS_NOTE : undefined;
  });
  protected readonly actions: PeriodActions = {
    saveAmount: inject(BusinessService).isSpecialPaymentGateway()
      ? undefined
      : (period, amount) =>
          this.membershipService.saveRecurringAmount(this.membership().id, period.membership_owing_id, amount),
    skip: async (period) => {
      const inputs = { period, membership: this.membership(), client: this.client() };
      return (await this.dialogs.open(MembershipSkipPaymentPeriodComponent, inputs))?.period;
    },
    restore: (period) => this.membershipService.saveRecurringPeriod(period),
  };

  readonly isNotAllowEditMembership = computed(() => isSet(this.loaded.setting[0]?.membership_is_not_editable));
  readonly hasChangedAmounts = computed(() =>
    this.loaded.setting.some(({ amount, payment_amount }) => toCents(amount) !== toCents(payment_amount)),
  );

  /** A price that was typed before the periods came applies to them too. */
  protected readonly load = async () => {
    const { recurring_items } = dataOf(await this.membershipService.getPaymentPeriods(this.membership().id));
    return withPrice(periodsFrom(recurring_items), this.newPrice());
  };

  onOwingChange(price: number): void {
    this.newPrice.set(price);
    this.loaded.setting = withPrice(this.loaded.setting, price);
  }
}
