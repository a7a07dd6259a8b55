/*
 * Shows one membership as a card with its price, status, term lines, explanatory marks and
 * credits. Everything is computed from the `membership` input, so a new record updates the whole
 * card. The wording of pauses, sharing and credits comes from the shared membership helpers, and
 * this class decides which of it appears. Tapping a credits line opens the schedule dialog for
 * sessions or for classes.
 */
import { Component, computed, inject, input } from '@angular/core';
import { hasLinkedSchedule } from '#client-services/data/membership-rules';
import { isScheduledPause, membershipCredits, pauseTooltip } from '#client-services/data/membership-texts';
import { isSharedWithOthers, sharedFamilyTooltip } from '#client-services/data/sharing';
import { MembershipScheduleComponent } from '#client-services/widgets/credit-schedule.dialog';
import { HoldingCredits } from '#client-services/widgets/holding-credits.widget';
import { HoldingMark, STATUS_TONES } from '#client-services/widgets/holding-mark.widget';
import { DialogService } from '#core/feedback/dialog.service';
import { formatDay } from '#core/format/day';
import { withoutTags } from '#core/format/plain-text';
import { ClientMembershipDetail } from '#core/models/services/client-membership';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { injectCurrency } from '#payments/data/currency';

const day = (date: unknown) => formatDay(date, 'dd MMM yyyy');

/** A membership on the client's home: its status, its term, and what it allows. */
@Component({
  selector: 'app-membership-client-item-small',
  imports: [Badge, HoldingCredits, HoldingMark, ListRow, PlainPipe],
  template: `
    <app-list-row isCard [title]="membership().membership_name" [amount]="price()">
      <span class="kind"> MEMBERSHIP </span>
      <div below>
        <div class="inline">
          <app-badge [tone]="tone()">{{ status() | plain }}</app-badge>
          @for (mark of marks(); track mark.label) {
            <app-holding-mark [icon]="mark.icon" [label]="mark.label" [text]="mark.text" />
          }
        </div>
        <p class="text-small text-soft">
          @for (line of duration(); track $index) {
            <span [class.text-danger]="line.startsWith('Expired')">{{ line }}</span>
          }
        </p>
        <app-holding-credits label="Sessions" [text]="credits(false)" (open)="openSchedule(false)" />
        <app-holding-credits label="Classes" [text]="credits(true)" (open)="openSchedule(true)" />
      </div>
    </app-list-row>
  `,
  styleUrl: './small-card.scss',
})
export class MembershipClientItemSmallComponent {
  /** As `getMembershipClientsFormat` gives it. */
  readonly membership = input.required<ClientMembershipDetail>();
  /**
   * The client who is looking at the card. The id matters for the "Shared" mark, which is about
   * sharing with others.
   */
  readonly client = input.required<{ readonly id?: string }>();

  private readonly currency = injectCurrency();
  private readonly dialogs = inject(DialogService);

  /**
   * A style without an entry in `STATUS_TONES` falls back to a neutral badge.
   */
  protected readonly tone = computed(() => STATUS_TONES[this.membership().typeStyle] ?? 'neutral');
  /**
   * A pause that is still scheduled takes precedence over the membership's own type.
   */
  protected readonly status = computed(() =>
    isScheduledPause(this.membership()) ? 'scheduled pause' : this.membership().type,
  );
  /**
   * The tags go first, because the template marks a line red when it starts with "Expired", and a
   * tag in front would hide that. Blank lines are dropped, so "A", a blank line and "B" give two
   * lines.
   */
  protected readonly duration = computed(() => withoutTags(this.membership().durationStr).split('\n').filter(Boolean));
  /**
   * The term is added just when there is one: 40 owing with the term "month" reads as the price of
   * 40 followed by "/month", and without a term the price stands alone.
   */
  protected readonly price = computed(() => {
    const { owing, termPeriodStr } = this.membership();
    return this.currency.price(owing) + (termPeriodStr ? `/${termPeriodStr}` : '');
  });
  /**
   * The icons beside the status, in the order of the list below. The template tracks them by
   * label, so the labels must stay distinct.
   */
  protected readonly marks = computed(() => {
    const held = this.membership();
    // Gives a list of one mark, or an empty list when the text is false, undefined or empty.
    // Spreading the result then adds the mark or nothing, without a filter afterwards.
    const mark = (icon: string, label: string, text: string | false | undefined) =>
      text ? [{ icon, label, text }] : [];
    // Built in any case, but shown just when `upfront_paid` is set.
    const paid = `Membership has been paid in full (${this.currency.sign()}${held.upfront_paid_amount})`;
    // A scheduled pause names both of its dates here. In other cases `pauseTooltip` supplies the
    // text, and an empty result means no mark.
    const pause = isScheduledPause(held)
      ? `Scheduled pause from ${day(held.pause_date_from)} to ${day(held.pause_date_to)}`
      : pauseTooltip(held);
    const isShared = isSharedWithOthers(held.share_with, this.client().id);
    return [
      ...mark('shield-checkmark-outline', 'Paid in full', !!held.upfront_paid && paid),
      ...mark('pause-circle-outline', 'Pause dates', pause),
      ...mark('people-outline', 'Shared', isShared && sharedFamilyTooltip(held.share_with_account_name)),
      ...mark('information-circle-outline', 'Description', withoutTags(held.description)),
      ...mark('link-outline', 'Linked', hasLinkedSchedule(held) && 'Membership has related payment options'),
      ...mark('calendar-outline', 'Assigned on', day(held.start_date) && `Assigned on ${day(held.start_date)}`),
    ];
  });

  /**
   * A function and not a computed value, because the template asks twice: with false for sessions
   * and with true for classes.
   */
  protected readonly credits = (isClass: boolean) => membershipCredits(this.membership(), isClass);

  /**
   * Takes the same flag as `credits`, so the dialog opens for the kind of credit on the tapped
   * line. The result of the dialog is not waited for.
   */
  protected openSchedule(isClass: boolean): void {
    void this.dialogs.open(MembershipScheduleComponent, { membership: this.membership(), isClass });
  }
}
