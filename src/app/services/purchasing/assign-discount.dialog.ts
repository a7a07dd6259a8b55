/*
 * Lists the discounts it is given and closes with the tapped one as `{ discount }`. It neither
 * loads nor assigns anything: the opener filters the list beforehand and sends the assignment
 * after the dialog has closed.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { ServiceDiscount } from '#core/models/services/purchasing';
import { StateService } from '#core/state/state.service';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { codeText } from '../data/purchasing';

/** Picks one of the discounts that a service does not have yet. */
@Component({
  selector: 'app-discounts-for-service',
  imports: [Card, Face, Frame, ListRow],
  template: `
    <app-frame title="Assign discount">
      @if (discountsForService().length) {
        <app-card>
          @for (discount of discountsForService(); track discount.id) {
            <app-list-row
              [title]="labelOf(discount)"
              isButton
              endIcon="add-outline"
              (open)="dialog.close({ discount })"
            />
          }
        </app-card>
      } @else {
        <app-face image="assets/img/list_empty.svg" text="No discount found" />
      }
    </app-frame>
  `,
})
export class DiscountsForServiceComponent {
  readonly discountsForService = input<readonly ServiceDiscount[]>([]);
  /**
   * The opener reads the result with `?.discount`, so closing without one counts as a cancelled
   * choice.
   */
  readonly dialog = inject<DialogRef<{ readonly discount: ServiceDiscount }>>(DialogRef);

  private readonly state = inject(StateService);
  /**
   * A missing name becomes empty text, since a template string would print the word null or
   * undefined.
   */
  protected readonly labelOf = (discount: ServiceDiscount) =>
    `${discount.name ?? ''} · ${codeText(discount, this.state.globalState.currencySign)}`;
}
