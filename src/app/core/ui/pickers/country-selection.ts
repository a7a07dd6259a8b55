import { Component, inject, input } from '@angular/core';
import { DialogRef } from '../../feedback/dialog.service';
import { plainText } from '../../format/plain-text';
import { Country } from '../../models/account/country';
import { Picker, PickerResult, PickerRow } from './picker';
import { nameHtml } from '../../format/markup';

/** Chooses a country, or the one of a phone number. Left without a new choice, it gives the one it was opened with. */
@Component({
  selector: 'app-country-single-selection-component',
  imports: [Picker],
  template: `
    <app-picker
      title="Select country"
      emptyText="No country found"
      [rows]="countries()"
      [look]="look"
      [textOf]="nameOf"
      [selectedIds]="[selectedId()]"
      (closed)="finish($event)"
    />
  `,
})
export class CountrySingleSelectionComponent {
  readonly countries = input<readonly Country[]>([]);
  readonly selectedId = input('');
  /** Shows the dialling codes. */
  readonly isPhoneCode = input(false);

  readonly dialog = inject<DialogRef<Country>>(DialogRef);
  protected readonly nameOf = ({ name }: Country) => plainText(name);
  protected readonly look = ({ name, iso_code, phone_code }: Country): PickerRow => ({
    title: nameHtml(name),
    image: iso_code && `assets/flags/${iso_code.toLowerCase()}.svg`,
    side: this.isPhoneCode() ? `+${phone_code || 1}` : undefined,
  });

  protected finish(result?: PickerResult): void {
    this.dialog.close(this.countries().find(({ id }) => result?.selectedIds.includes(String(id))));
  }
}
