import { Component, computed, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { isTrue } from '#core/format/checks';
import { Event } from '#core/models/calendar/event';
import { ClientMembership } from '#core/models/services/client-membership';
import { injectDraft } from '#core/feedback/draft';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { ListRow } from '#core/ui/display/list-row';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks } from '#core/ui/form/rules';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { periodsFrom } from '#payment-methods/data/period-rules';
import { MembershipService } from '#services/data/membership.service';
import { Changed } from '../data/changes';
import { creditSchedule } from '../data/membership-periods';
import { ROLLOVER_NOTE } from '../data/membership-texts';

interface Allowance {
  isUnlimited: boolean;
  count: number | null;
}

/** The session or class credits of each renew period. On an active membership the allowance can be changed. */
@Component({
  selector: 'app-membership-schedule-component',
  imports: [Card, Field, Frame, ListRow, Loaded, NumberControlComponent, Switch],
  template: `
    <app-frame title="Membership schedule" [action]="isActive() ? 'Save' : undefined" (confirm)="onSave()">
      @if (isActive()) {
        @let form = draft.record();
        <app-card>
          <app-switch [label]="'Unlimited ' + mode()" [(checked)]="form.isUnlimited" />
          <app-field [label]="'Number of ' + mode()" [isWrong]="marks.wrong().has('count')">
            @if (form.isUnlimited) {
              <span class="control">Unlimited per {{ period() }}</span>
            } @else {
              <app-number-control fullWidth [suffix]="'per ' + period()" [(model)]="form.count" />
            }
          </app-field>
        </app-card>
      }
      <app-loaded [slice]="schedule" [load]="load">
        <ng-template>
          <app-card>
            @for (row of schedule.setting.reNewPeriods; track $index) {
              <app-list-row
                class="pre-line"
                [class.is-struck]="row.isSkippedPaymentPeriod"
                [title]="row.durationStr"
                [lines]="[row.used]"
                [amount]="row.credits"
              />
            }
          </app-card>
          @if (!schedule.setting.reNewPeriods.length) {
            <p class="notify">No credits</p>
          } @else if (schedule.setting.isUnlimitedPeriod) {
            <p class="notify">{{ ROLLOVER_NOTE }}</p>
          }
          @if (schedule.setting.warningCredits; as warning) {
            <p class="notify notify-danger">{{ warning }}</p>
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
  styles: `
    .is-struck {
      color: var(--ink-soft);
      text-decoration: line-through;
    }
  `,
})
export class MembershipScheduleComponent {
  readonly membership = input.required<ClientMembership>();
  readonly isClass = input(false);
  readonly isActive = input(false);
  /** Reads an active one as the server has it now. */
  readonly renew = input<() => Promise<ClientMembership>>();
  readonly dialog = inject<DialogRef<Changed>>(DialogRef);

  private readonly membershipService = inject(MembershipService);

  protected readonly ROLLOVER_NOTE = ROLLOVER_NOTE;
  protected readonly mode = computed(() => (this.isClass() ? 'classes' : 'sessions'));
  protected readonly period = computed(() => this.membership()[this.isClass() ? 'classPeriodStr' : 'sessionPeriodStr']);
  protected readonly draft = injectDraft({
    first: () => this.allowanceOf(this.membership()),
    load: async () => this.allowanceOf((await this.renew()?.()) ?? this.membership()),
  });
  protected readonly schedule = itemState<ReturnType<typeof creditSchedule> & { isUnlimitedPeriod: boolean }>();
  protected readonly marks = injectMarks<Allowance>(() => [
    {
      field: 'count',
      isBroken: ({ isUnlimited, count }) => !isUnlimited && (count ?? 0) < 1,
      message: `You can't set number of ${this.mode()} less than 1`,
    },
  ]);

  protected readonly load = async () => {
    const { id } = this.membership();
    const [periods, schedule] = await Promise.all([
      this.membershipService.getPaymentPeriods(id),
      this.membershipService.getScheduleData(id, this.isClass()),
    ]);
    const { renew_periods, is_unlimited_period } = dataOf(schedule);
    return {
      ...creditSchedule(periodsFrom(dataOf(periods).recurring_items), renew_periods ?? []),
      isUnlimitedPeriod: isTrue(is_unlimited_period),
    };
  };

  private allowanceOf(held: ClientMembership): Allowance {
    const isUnlimited = held[this.isClass() ? 'classUnlimited' : 'sessionUnlimited'];
    return { isUnlimited, count: isUnlimited ? null : held[`count_${this.mode()}`] };
  }

  protected onSave(): void {
    if (!this.marks.check(this.draft.record)) return;
    void this.draft.save({
      send: ({ isUnlimited, count }) => {
        const credits = isUnlimited ? Event.UNLIMITED_VALUE : (count ?? 0);
        return this.membershipService.saveCredits(this.membership().id, credits, this.isClass());
      },
      expect: 'success',
      done: 'Membership Credit has been updated',
      refused: 'Unable to change credit',
      changes: ['holdings', 'money'],
      next: () => this.dialog.close({ isChanges: true }),
    });
  }
}
