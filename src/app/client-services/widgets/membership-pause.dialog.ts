import { Component, computed, inject, input, viewChild } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { formatDay } from '#core/format/day';
import { plainText } from '#core/format/plain-text';
import { Client } from '#core/models/clients/client';
import { ClientMembership } from '#core/models/services/client-membership';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { PAUSE_DATE_FORMAT, periodsFrom } from '#payment-methods/data/period-rules';
import { PauseOptions, PauseRange } from '#payment-methods/widgets/pause-range.widget';
import { MembershipService } from '#services/data/membership.service';
import { Changed } from '../data/changes';
import { pauseOptions } from '../data/membership-periods';
import { lastPausedDay } from '../data/membership-texts';

@Component({
  selector: 'app-membership-pause-component',
  imports: [Frame, Loaded, PauseRange],
  template: `
    <app-frame title="Pause membership" action="Accept & continue" [slice]="options" (confirm)="onSave()">
      @if (pauseDurationStr(); as range) {
        <p class="notify notify-danger">
          This membership is already set to pause from {{ range }} but you can over-ride it below
        </p>
      }
      <p class="notify">
        Are you sure you want to pause this membership for <b>{{ clientName() }}</b>?<br />
        No charges or payments will be added while paused, nor will any allocated credits be available for
        <b>{{ clientName() }}</b>. You can resume the membership any time starting from the next period/cycle.
      </p>
      <app-loaded [slice]="options" [load]="load" [placeholders]="1">
        <ng-template><app-pause-range [options]="options.setting" /></ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class MembershipPauseComponent {
  readonly membership = input.required<ClientMembership>();
  readonly client = input.required<Client>();
  readonly dialog = inject<DialogRef<Changed>>(DialogRef);

  private readonly membershipService = inject(MembershipService);
  private readonly run = injectRun();
  private readonly range = viewChild(PauseRange);

  protected readonly options = itemState<PauseOptions>();
  protected readonly clientName = computed(() => plainText(`${this.client().first} ${this.client().last}`));
  protected readonly pauseDurationStr = computed(() => {
    const [from, to] = [
      formatDay(this.membership().pause_date_from, PAUSE_DATE_FORMAT),
      lastPausedDay(this.membership(), PAUSE_DATE_FORMAT),
    ];
    return from && to && `${from} - ${to}`;
  });

  protected readonly load = async () => {
    const { recurring_items } = dataOf(await this.membershipService.getPaymentPeriods(this.membership().id));
    return pauseOptions(periodsFrom(recurring_items), this.membership());
  };

  protected async onSave(): Promise<void> {
    const { id } = this.membership();
    const range = this.range()?.read();
    if (!range || !(await this.membershipService.openWaringBeforeSave(id, 'pausing the membership'))) return;
    await this.run({
      send: () => this.membershipService.pauseClientMembership(id, range.isSet, range.from, range.to),
      expect: 'success',
      done: 'Membership has been successfully paused',
      refused: 'Unable to pause membership',
      changes: ['holdings', 'money'],
      next: () => this.dialog.close({ isChanges: true }),
    });
  }
}
