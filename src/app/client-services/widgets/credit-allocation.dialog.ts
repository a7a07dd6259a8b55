import { Component, computed, inject, input } from '@angular/core';
import { isObject } from '#core/format/objects';
import { serverHtml } from '#core/format/server-html';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { PackageService } from '#services/data/package.service';

/** What the session or class credits of a package were used for. */
@Component({
  selector: 'app-package-credit-allocation-component',
  imports: [Card, Frame, ListRow, Loaded],
  template: `
    <app-frame [title]="title()">
      <app-loaded [slice]="scheduleItems" [load]="load" [placeholders]="10">
        <ng-template>
          <app-card [heading]="boxTitle()">
            @for (row of scheduleItems.setting; track $index) {
              <app-list-row class="pre-line" [title]="serverHtml(row)" />
            }
          </app-card>
          @if (!scheduleItems.setting.length) {
            <p class="notify">Nothing allocated</p>
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class PackageCreditAllocationComponent {
  readonly package = input.required<{ readonly id: string; readonly name?: string; readonly package_name?: string }>();
  readonly isClass = input(false);

  protected readonly serverHtml = serverHtml;
  private readonly packageService = inject(PackageService);
  protected readonly title = computed(() => (this.isClass() ? 'Classes allocation' : 'Sessions allocation'));
  protected readonly boxTitle = computed(() => `${this.package().name || this.package().package_name} ${this.title()}`);
  protected readonly scheduleItems = itemState<readonly string[]>({ setting: [] });

  protected readonly load = async () => {
    const groups = dataOf(
      await this.packageService.getScheduleData<readonly string[]>(this.package().id, this.isClass()),
    );
    return isObject(groups) ? Object.values(groups).flat() : [];
  };
}
