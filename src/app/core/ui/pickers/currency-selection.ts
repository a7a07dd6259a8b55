import { Component, inject, input } from '@angular/core';
import { DialogRef } from '../../feedback/dialog.service';
import { plainText } from '../../format/plain-text';
import { Currency } from '../../models/account/country';
import { Picker, PickerResult, PickerRow } from './picker';
import { nameHtml } from '../../format/markup';

/** Chooses a currency. Left without a new choice, it gives the one that it was opened with. */
@Component({
  selector: 'app-currency-single-selection-component',
  imports: [Picker],
  template: `
    <app-picker
      title="Select currency"
      emptyText="No currency found"
      [rows]="currencies()"
      [look]="look"
      [textOf]="nameOf"
      [selectedIds]="[selectedId()]"
      (closed)="finish($event)"
    />
  `,
})
export class CurrencySingleSelectionComponent {
  readonly currencies = input<readonly Currency[]>([]);
  readonly selectedId = input('');

  readonly dialog = inject<DialogRef<Currency>>(DialogRef);
  protected readonly nameOf = ({ name }: Currency) => plainText(name);
  protected readonly look = ({ id, name }: Currency): PickerRow => ({ title: nameHtml(name), image: flagOf(id) });

  protected finish(result?: PickerResult): void {
    this.dialog.close(this.currencies().find(({ id }) => result?.selectedIds.includes(id)));
  }
}

/** The flag of a currency, whose code begins with its country. Those of several countries begin with an X, and have none. */
export function flagOf(code: string): string {
  return /^(X|$)/.test(code) ? '' : `assets/flags/${code.slice(0, 2).toLowerCase()}.svg`;
}
