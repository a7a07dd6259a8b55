import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { EventCategory } from '#core/models/calendar/event-category';
import { Picker, PickerResult, PickerRow } from '#core/ui/pickers/picker';

/** Chooses categories of events. No choice yet means all of them. */
@Component({
  selector: 'app-category-selection-component',
  imports: [Picker],
  template: `
    <app-picker
      title="Select categories"
      emptyText="No category found"
      moreText="Loading more categories..."
      isMany
      isAllByDefault
      [allLabel]="isShowSelectAll() ? 'All categories' : undefined"
      [rows]="categories()"
      [look]="look"
      [selectedIds]="selectedIds()"
      (closed)="dialog.close($event)"
    />
  `,
})
export class CategorySelectionComponent {
  readonly categories = input<readonly EventCategory[]>([]);
  readonly selectedIds = input<readonly string[]>([]);
  readonly isShowSelectAll = input(false);

  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);
  /** The category's colours: a dot in the text colour on the background colour. */
  protected readonly look = ({ name, color, color_text }: EventCategory): PickerRow => ({
    title: name,
    swatch: `radial-gradient(${color_text} 25%, ${color} 30%)`,
  });
}
