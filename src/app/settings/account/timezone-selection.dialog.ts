import { Component, computed, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Picker, PickerResult, PickerRow } from '#core/ui/pickers/picker';
import { Entry, timezoneText } from './account-choices';

/** Chooses a time zone. Closes without a result if the choice has not changed. */
@Component({
  selector: 'app-timezone-selection',
  imports: [Picker],
  template: `
    <app-picker
      title="Select time zone"
      emptyText="No time zone found"
      [rows]="timezones()"
      [look]="look"
      [selectedIds]="selectedIds()"
      (closed)="onDismiss($event)"
    />
  `,
})
export class TimezoneSelectionComponent {
  readonly timezones = input<readonly Entry[]>([]);
  readonly selectedTimezone = input<Entry>();
  readonly dialog = inject<DialogRef<Entry>>(DialogRef);

  protected readonly selectedIds = computed(() => [this.selectedTimezone()?.id ?? []].flat());
  protected readonly look = (timezone: Entry): PickerRow => ({ title: timezoneText(timezone) });

  protected onDismiss(result?: PickerResult): void {
    this.dialog.close(this.timezones().find(({ id }) => result?.isChanges && result.selectedIds.includes(String(id))));
  }
}
