/*
 * Wraps the many-choice picker in a dialog. The opener supplies the plural title, the rows and the
 * ids already ticked; the title is worked into the picker's texts, and what the picker emits on
 * closing becomes the dialog's result.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { Named } from '#core/ui/names/name-kind';
import { Picker, PickerResult } from '#core/ui/pickers/picker';

/** Ticks packages, memberships or products. */
@Component({
  selector: 'app-services-selection',
  imports: [Picker],
  template: `
    <app-picker
      isMany
      action="Apply"
      title="Select {{ title() }}"
      searchText="Search {{ title() }}"
      allLabel="All {{ title() }}"
      emptyText="No {{ title() }} found"
      [rows]="items()"
      [look]="look"
      [selectedIds]="selectedIds()"
      (closed)="dialog.close($event)"
    />
  `,
})
export class ServicesSelectionComponent {
  /** The kind, in the plural. */
  readonly title = input.required<string>();
  readonly items = input<readonly Named[]>([]);
  readonly selectedIds = input<readonly string[]>([]);
  readonly dialog = inject<DialogRef<PickerResult>>(DialogRef);

  /**
   * Reduces a row to its name, so nothing else of it is handed over for display.
   */
  protected readonly look = ({ name }: Named) => ({ title: name });
}
