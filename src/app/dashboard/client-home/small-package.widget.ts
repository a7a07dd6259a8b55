import { Component, computed, inject, input } from '@angular/core';
import { creditsLeft, packageExpiry } from '#client-services/data/package-rules';
import { isSharedWithOthers, sharedFamilyTooltip } from '#client-services/data/sharing';
import { PackageCreditAllocationComponent } from '#client-services/widgets/credit-allocation.dialog';
import { HoldingCredits } from '#client-services/widgets/holding-credits.widget';
import { HoldingMark } from '#client-services/widgets/holding-mark.widget';
import { DialogService } from '#core/feedback/dialog.service';
import { formatDay } from '#core/format/day';
import { PricePipe } from '#core/ui/display/price.pipe';
import { ClientPackage } from '#core/models/services/client-package';
import { ListRow } from '#core/ui/display/list-row';

/** A package on the client's home: what is left of it, and until when. */
@Component({
  selector: 'app-package-client-item-small',
  imports: [HoldingCredits, HoldingMark, ListRow, PricePipe],
  template: `
    @let held = package();
    <app-list-row isCard [title]="held.package_name" [amount]="held.owing | price">
      <span class="kind">PACKAGE</span>
      <div below>
        <div class="inline">
          @if (held.renew) {
            <span class="text-small text-soft"> Auto-renews with payment </span>
          } @else if (held.durationStr || expiry()?.expiredDate; as text) {
            <span class="text-small" [class]="expiry()?.isExpired ? 'text-danger' : 'text-soft'">{{ text }}</span>
          }
          @if (assignedOn(); as day) {
            <span class="text-small text-soft">Assigned on {{ day }}</span>
          }
          @if (isShared()) {
            <app-holding-mark icon="people-outline" label="Shared" [text]="sharedWith()" />
          }
        </div>
        <app-holding-credits label="Sessions" [text]="credits(false)" (open)="openAllocation(false)" />
        @if (held.count_classes_leave) {
          <app-holding-credits label="Classes" [text]="credits(true)" (open)="openAllocation(true)" />
        }
      </div>
    </app-list-row>
  `,
  styleUrl: './small-card.scss',
})
export class PackageClientItemSmallComponent {
  readonly package = input.required<ClientPackage>();
  readonly client = input.required<{ readonly id?: string }>();

  private readonly dialogs = inject(DialogService);

  protected readonly expiry = computed(() => packageExpiry(this.package()));
  protected readonly assignedOn = computed(() => formatDay(this.package().created, 'dd MMM yyyy'));
  protected readonly isShared = computed(() => isSharedWithOthers(this.package().share_with, this.client().id));
  protected readonly sharedWith = computed(() => sharedFamilyTooltip(this.package().share_with_account_name));

  protected readonly credits = (isClass: boolean) => creditsLeft(this.package(), isClass);

  protected openAllocation(isClass: boolean): void {
    void this.dialogs.open(PackageCreditAllocationComponent, { package: this.package(), isClass });
  }
}
