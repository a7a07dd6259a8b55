import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { joinMarkup } from '#core/format/markup';
import { isEmpty } from '#core/format/checks';
import { formatDay } from '#core/format/day';
import { Client } from '#core/models/clients/client';
import { RecurringPeriod } from '#core/models/payments/recurring-period';
import { ClientMembership, ClientMembershipDetail } from '#core/models/services/client-membership';
import { injectDraft } from '#core/feedback/draft';
import { BusinessService } from '#core/rules/business.service';
import { ListState } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { mayHaveChanged } from '#core/state/topics';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { NumberControlComponent } from '#core/ui/form/number-control';
import { injectMarks, Rule } from '#core/ui/form/rules';
import { Switch } from '#core/ui/form/switch';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectCurrency } from '#payments/data/currency';
import { MembershipService } from '#services/data/membership.service';
import { Changed } from '../data/changes';
import {
  hasLinkedSchedule,
  isStartRefused,
  LifecycleAction,
  lifecycleEntries,
  START_DATE_MESSAGE,
} from '../data/membership-rules';
import { sharedIds } from '../data/sharing';
import { HoldingPeople, trainerChoice, trainerField } from './holding-people.widget';
import { injectMembershipActions } from './membership-actions';
import { MembershipPaymentScheduleEventsComponent } from './membership-periods.widget';

const formOf = (held: ClientMembership) => ({
  trainerId: trainerChoice(held.assigned_by_trainer_id),
  sharedWith: sharedIds(held.share_with),
  name: held.membership_name,
  owing: held.owing as number | null,
  unlimited_membership: held.unlimited_membership,
  term_count: held.term_count ?? null,
  start_date: held.start_date,
});

type Form = ReturnType<typeof formOf>;

/** Edits a membership that a client holds, above its payment periods. */
@Component({
  selector: 'app-membership-recurring-payment-schedule-component',
  imports: [
    Card,
    DateControlComponent,
    Field,
    Frame,
    HoldingPeople,
    IonButton,
    IonIcon,
    MembershipPaymentScheduleEventsComponent,
    NumberControlComponent,
    Switch,
    TextDirective,
  ],
  templateUrl: './periods-editor.dialog.html',
})
export class MembershipRecurringPaymentScheduleComponent {
  readonly membership = input.required<ClientMembershipDetail>();
  /** The list that it stands in. */
  readonly memberships = input.required<ListState<ClientMembershipDetail>>();
  readonly client = input.required<Client>();
  readonly isDebitsuccessConnected = input(false);
  readonly viewOnly = input(false);
  readonly isShowChangeStartDate = input(false);
  readonly isShowPause = input(false);
  readonly isShowPauseOption = input(false);
  /** The gateway's name in texts. */
  readonly setLinkedStr = input('');
  readonly dialog = inject<DialogRef<Changed>>(DialogRef);

  private readonly membershipService = inject(MembershipService);
  private readonly state = inject(StateService);
  private readonly actions = injectMembershipActions();
  private readonly isSpecialPaymentGateway = inject(BusinessService).isSpecialPaymentGateway();
  /**
   * They say whether Save needs the warning, and whether the gateway allows a change at all. A membership that was paid
   * upfront has none.
   */
  protected readonly periods = viewChild(MembershipPaymentScheduleEventsComponent);
  private readonly isLockedByGateway = computed(
    () => this.isSpecialPaymentGateway && !!this.periods()?.isNotAllowEditMembership(),
  );

  protected readonly currency = injectCurrency();
  protected readonly draft = injectDraft({
    first: () => formOf(this.membership()),
    load: async () => formOf(await this.memberships().renew(this.membership())),
  });
  /** With the term as it stands in the form, which the note under the periods follows. */
  protected readonly edited = computed(() => {
    const { unlimited_membership, term_count } = this.draft.record();
    return Object.assign(new ClientMembership(this.membership()), { unlimited_membership, term_count });
  });
  protected readonly isEditName = signal(false);
  protected readonly isLinked = computed(() => hasLinkedSchedule(this.membership()));
  protected readonly assignDate = computed(
    () => `Assigned ${formatDay(this.membership().created_date, 'dd MMM yyyy')}`,
  );
  protected readonly periodKind = computed(() =>
    RecurringPeriod.REPEAT_TYPES.find(({ id }) => id === String(this.membership().term_period)),
  );
  protected readonly rolloverLabel = computed(() => {
    const word = RecurringPeriod.REPEAT_TITLES[this.membership().term_period] ?? '';
    return `Rollover ${word} by ${word} until cancelled`;
  });
  protected readonly hasSave = computed(
    () => !this.viewOnly() && !(this.isLockedByGateway() && this.isDebitsuccessConnected()),
  );
  protected readonly lifecycle = computed(() =>
    lifecycleEntries(this.membership(), {
      isDebitsuccessConnected: this.isDebitsuccessConnected(),
      isShowPause: this.isShowPause(),
      isShowPauseOption: this.isShowPauseOption(),
    }),
  );
  /** One toast names all that is wrong. */
  protected readonly marks = injectMarks<Form>(() => {
    const broken = this.rules().filter((rule) => rule.isBroken(this.draft.record()));
    return broken.map((rule) => ({ ...rule, message: joinMarkup(broken.map(({ message }) => message)) }));
  });

  protected onOwingChange(price: number | null): void {
    this.draft.record().owing = price;
    if (price) this.periods()?.onOwingChange(price);
  }

  protected async perform(action: LifecycleAction | 'removeLinked'): Promise<void> {
    const [held, client] = [this.membership(), this.client()];
    const change =
      action === 'removeLinked'
        ? this.actions.removeLinked(held, client, this.setLinkedStr())
        : this.actions[action](held, client);
    if (await mayHaveChanged(change)) this.dialog.close({ isChanges: true, mode: await change });
  }

  protected async onSave(): Promise<void> {
    const { id, clientpay_recurring_payment_id } = this.membership();
    if (!this.marks.check(this.draft.record)) return;
    const needsWarning = !clientpay_recurring_payment_id && this.periods()?.hasChangedAmounts();
    if (needsWarning && !(await this.membershipService.openWaringBeforeSave(id, 'any changes'))) return;
    await this.draft.save({
      send: (form) =>
        this.membershipService.editClientMembership({
          mode: 'edit_membership',
          membership_client_id: id,
          term_count: form.term_count,
          owing: form.owing,
          unlimited_membership: form.unlimited_membership,
          start_date: form.start_date,
          membership_name: form.name,
          share_with: form.sharedWith,
          ...trainerField(form.trainerId),
        }),
      expect: 'success',
      done: 'Membership has been updated',
      refused: 'Unable to update membership',
      changes: ['holdings', 'money'],
      next: () => this.dialog.close({ isChanges: true }),
    });
  }

  private rules(): Rule<Form>[] {
    const held = this.membership();
    const mayChangeDuration = !(this.isSpecialPaymentGateway && held.clientpay_connected) && !this.isLockedByGateway();
    const mayChangeStart = this.isShowChangeStartDate();
    return [
      {
        field: 'owing',
        isBroken: ({ owing }) => (owing ?? 0) <= 0,
        message: 'Payment amount must have value greater than 0',
      },
      {
        field: 'term_count',
        isBroken: (form) => mayChangeDuration && !form.unlimited_membership && (form.term_count ?? 0) <= 0,
        message: 'Duration must have value greater than 0',
      },
      {
        field: 'start_date',
        isBroken: (form) => mayChangeStart && !form.start_date,
        message: 'Please enter start date',
      },
      {
        field: 'start_date',
        isBroken: (form) =>
          mayChangeStart && isStartRefused(form.start_date, held, this.client(), this.state.globalState.user),
        message: START_DATE_MESSAGE,
      },
      { field: 'name', isBroken: ({ name }) => isEmpty(name), message: 'Please enter the membership name' },
    ];
  }
}
