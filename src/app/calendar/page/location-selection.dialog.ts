import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { EventLocation } from '#core/models/calendar/event-location';
import { Picker, PickerResult, PickerRow } from '#core/ui/pickers/picker';

/** Chooses locations. No choice yet means all of them. */
@Component({
  selector: 'app-location-selection-component',
  imports: [Picker],
  template: `
    <app-picker
      title="Select locations"
      emptyText="No location found"
      moreText="Loading more locations..."
      isMany
      isAllByDefault
      [allLabel]="isShowSelectAll() ? 'All locations' : undefined"
      [rows]="locations()"
      [look]="look"
      [selectedIds]="selectedIds()"
      (closed)="dialog.close($event)"
    />
  `,
})
export class LocationSelectionComponent {
  readonly locations = input<readonly EventLocation[]>([]);
  readonly selectedIds = input<readonly string[]>([]);
  readonly isShowSelectAll = input(false);

  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);
  protected readonly look = ({ name }: EventLocation): PickerRow => ({ title: name });
}
