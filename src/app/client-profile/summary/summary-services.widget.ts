/*
 * Draws the packages and memberships of the summary as cards. The two list components translate
 * their own kind of record into the inputs of the shared SummaryCard, which lays out the name,
 * amount, lines and credits. When the reader opens a credit line, the card emits whether it was
 * the classes' one, and the list component answers with its own dialog: credit allocation for a
 * package, the credit schedule for a membership.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { isSharedWithOthers, sharedFamilyTooltip } from '#client-services/data/sharing';
import { PackageCreditAllocationComponent } from '#client-services/widgets/credit-allocation.dialog';
import { MembershipScheduleComponent } from '#client-services/widgets/credit-schedule.dialog';
import { HoldingCredits } from '#client-services/widgets/holding-credits.widget';
import { HoldingMark } from '#client-services/widgets/holding-mark.widget';
import { DialogService } from '#core/feedback/dialog.service';
import { PricePipe } from '#core/ui/display/price.pipe';
import { serverHtml } from '#core/format/server-html';
import { SummaryHolding, SummaryMembership, SummaryPackage } from '#core/models/clients/summary-report';
import { ClientMembership } from '#core/models/services/client-membership';
import { ListRow } from '#core/ui/display/list-row';
import { membershipCredits, packageCost, packageCredits, packageName } from './summary-report';

/** The card of a package or a membership. */
@Component({
  selector: 'app-summary-card',
  imports: [HoldingCredits, HoldingMark, ListRow],
  template: `
    <app-list-row isCard [title]="serverHtml(name())" [amount]="serverHtml(amount())" [lines]="shownLines()">
      <span class="kind">{{ kind() }}</span>
      @if (sharedWith(); as text) {
        <app-holding-mark end icon="people-outline" label="Shared" [text]="text" />
      }
      <div below>
        <app-holding-credits label="Sessions" [text]="credits()(held().sessions)" (open)="view.emit(false)" />
        <app-holding-credits label="Classes" [text]="credits()(held().classes)" (open)="view.emit(true)" />
      </div>
    </app-list-row>
  `,
  styles: `
    app-holding-mark {
      margin: 0;
    }
  `,
})
export class SummaryCard {
  readonly held = input.required<SummaryHolding>();
  readonly clientId = input.required<string>();
  readonly kind = input.required<string>();
  readonly name = input<string>();
  readonly amount = input<string>();
  readonly lines = input<readonly (string | undefined)[]>([]);
  /**
   * The wording function itself is passed in, not finished text, because the two kinds treat 0
   * differently: '0' for a package, 'No credits' for a membership. The card applies it to sessions
   * and classes alike.
   */
  readonly credits = input.required<typeof packageCredits>();
  /** True for the classes' credits, false for the sessions'. */
  readonly view = output<boolean>();

  protected readonly serverHtml = serverHtml;
  protected readonly shownLines = computed(() => this.lines().map(serverHtml));
  /**
   * False when the holding is not shared with others, which hides the mark in the template. The
   * 'Shared' fallback matters because an empty tooltip is falsy and would hide the mark of a
   * holding that is shared.
   */
  protected readonly sharedWith = computed(() => {
    const { share_with, share_with_account_name } = this.held();
    return (
      isSharedWithOthers(share_with, this.clientId()) && (sharedFamilyTooltip(share_with_account_name) || 'Shared')
    );
  });
}

/**
 * The cost is cut down to its last part before the price pipe formats it. The expiry line depends
 * on expiry_date, so a formatted date without a raw one is not shown.
 */
@Component({
  selector: 'app-summary-packages',
  imports: [PricePipe, SummaryCard],
  template: `
    @for (held of packages(); track held.id) {
      <app-summary-card
        kind="PACKAGE"
        [held]="held"
        [clientId]="clientId()"
        [name]="packageName(held)"
        [amount]="packageCost(held) | price"
        [lines]="[held.expiry_date ? held.formatted_expiry_date : '']"
        [credits]="packageCredits"
        (view)="openAllocation(held, $event)"
      />
    }
  `,
})
export class SummaryPackages {
  readonly packages = input<readonly SummaryPackage[]>();
  readonly clientId = input.required<string>();

  private readonly dialogs = inject(DialogService);
  protected readonly packageCost = packageCost;
  protected readonly packageCredits = packageCredits;
  protected readonly packageName = packageName;

  /**
   * The dialog receives a copy with the expiry wording taken out of the name, so its title matches
   * the card and the record in the report keeps its original name. isClass is the value the card
   * emitted: true for classes, false for sessions.
   */
  protected openAllocation(held: SummaryPackage, isClass: boolean): void {
    void this.dialogs.open(PackageCreditAllocationComponent, {
      package: { ...held, package_name: packageName(held) },
      isClass,
    });
  }
}

/**
 * The payment is shown as it arrives, without the price pipe that packages use. A missing date or
 * duration leaves its label with nothing after it, which avoids printing 'undefined'.
 */
@Component({
  selector: 'app-summary-memberships',
  imports: [SummaryCard],
  template: `
    @for (held of memberships(); track held.id) {
      <app-summary-card
        kind="MEMBERSHIP"
        [held]="held"
        [clientId]="clientId()"
        [name]="held.client_membership_name"
        [amount]="held.payment"
        [lines]="['Start: ' + (held.date ?? ''), 'Duration: ' + (held.duration ?? '')]"
        [credits]="membershipCredits"
        (view)="openSchedule(held, $event)"
      />
    }
  `,
})
export class SummaryMemberships {
  readonly memberships = input<readonly SummaryMembership[]>();
  readonly clientId = input.required<string>();

  private readonly dialogs = inject(DialogService);
  protected readonly membershipCredits = membershipCredits;

  /**
   * The plain record is wrapped in a ClientMembership for the dialog. isActive is passed as false
   * for whichever membership is opened from the summary.
   */
  protected openSchedule(held: SummaryMembership, isClass: boolean): void {
    void this.dialogs.open(MembershipScheduleComponent, {
      membership: new ClientMembership(held),
      isClass,
      isActive: false,
    });
  }
}
