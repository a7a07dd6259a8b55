import { Component, computed, inject, input, signal } from '@angular/core';
import { withoutTags } from '#core/format/plain-text';
import { ClientPackage } from '#core/models/services/client-package';
import { Badge } from '#core/ui/display/badge';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { OnlyNumberDirective } from '#core/ui/form/only-number.directive';
import { PackageService } from '#services/data/package.service';
import { packageCredits, packageExpiry, packageMenu } from '../data/package-rules';
import { isSharedWithOthers } from '../data/sharing';
import { PackageCreditAllocationComponent } from './credit-allocation.dialog';
import { HoldingCard } from './holding-card';
import { HoldingCredits } from './holding-credits.widget';
import { HoldingMark } from './holding-mark.widget';
import { injectPackageActions } from './package-actions';
import { PackageEditComponent } from './package-edit.dialog';
import { SharedFamilyTooltipPipe } from './shared-family-tooltip.pipe';

/** A package that a client holds, and the way to every change of it. */
@Component({
  selector: 'app-package-client-item',
  imports: [Badge, HoldingCredits, HoldingMark, ListRow, OnlyNumberDirective, PlainPipe, SharedFamilyTooltipPipe],
  templateUrl: './package-card.widget.html',
  styleUrl: './holding-card.scss',
})
export class PackageClientItemComponent extends HoldingCard<ClientPackage> {
  readonly package = input.required<ClientPackage>();

  private readonly packageService = inject(PackageService);
  private readonly actions = injectPackageActions((mode) => this.askRefresh(mode));
  /** True while a changed total is being confirmed: the tap that left the input must not also open something. */
  private readonly isControlBluring = signal(false);

  protected readonly title = computed(() =>
    this.isViewActiveClient() ? this.package().client_name : this.package().package_name,
  );
  protected readonly isNameChanges = computed(() => {
    const { name, package_name } = this.package();
    return !this.isViewActiveClient() && !this.isViewOnDashboard() && !!name && name !== package_name;
  });
  protected readonly isShared = computed(() => isSharedWithOthers(this.package().share_with, this.viewerId()));
  protected readonly expiry = computed(() => (this.isViewOnDashboard() ? packageExpiry(this.package()) : undefined));
  protected readonly renewalText = computed(() =>
    withoutTags(
      this.package()[this.isViewActiveClient() ? 'renew_make_payment' : 'text_for_collect_pay_for_auto_renew'],
    ),
  );
  protected readonly credits = computed(() => {
    const view = { isClientApp: this.storage.isClientApp(), isEditable: this.isActive() && !this.isViewOnDashboard() };
    return [false, true].map((isClass) => ({
      isClass,
      label: isClass ? 'Classes' : 'Sessions',
      ...packageCredits(this.package(), isClass, view),
    }));
  });

  protected async onClick(): Promise<void> {
    const [held, client, packages] = [this.package(), this.client(), this.list()];
    if (!packages || this.isControlBluring()) return;
    const entries = packageMenu(held, this.isActive(), this.isViewActiveClient());
    const action = await this.openMenu(this.title(), entries, this.isViewActiveClient() ? held.client : undefined);
    switch (action) {
      case 'edit': {
        const result = await this.dialogs.open(PackageEditComponent, { package: held, packages });
        return this.askRefresh(result && (result.isCancel ? 'all_mode' : 'active'));
      }
      case 'editExpiry':
      case 'setExpiry':
        return this.actions.changeExpiry(held, action === 'editExpiry');
      case 'renew':
        return this.actions.switchRenewal(held, client);
      case 'cancel':
        return this.askRefresh((await this.packageService.onCancel(held)) && 'all_mode');
      case 'delete':
      case 'restore':
        await this.actions[action](held, client);
    }
  }

  protected openAllocation(isClass: boolean): void {
    if (!this.isControlBluring())
      void this.dialogs.open(PackageCreditAllocationComponent, { package: this.package(), isClass });
  }

  protected async onChangeCredits(field: HTMLInputElement, total: number, isClass: boolean): Promise<void> {
    if (this.isControlBluring()) return;
    const count = field.value.trim() ? Number(field.value) : NaN;
    this.isControlBluring.set(true);
    const isSaved = count >= 0 && count !== total && (await this.actions.changeCredits(this.package(), count, isClass));
    this.isControlBluring.set(false);
    if (!isSaved) field.value = String(total);
  }
}
