import { Directive, input, output } from '@angular/core';
import type { ReorderEndEventDetail } from '@ionic/core/components';

/** Sends a new order, usually with `run`. A falsy result puts the rows back. */
export type SaveOrder<T> = (rows: readonly T[]) => Promise<unknown>;

/**
 * Keeps a list in the order that its rows are dragged into: `<ion-reorder-group [disabled]="false" [(appOrder)]="form.days">`.
 * Each row holds an `<ion-reorder />` as its handle.
 */
@Directive({ selector: 'ion-reorder-group[appOrder]', host: { '(ionReorderEnd)': 'move($any($event))' } })
export class Order<T> {
  readonly appOrder = input.required<readonly T[]>();
  /** For an order that is saved at once. */
  readonly saveOrder = input<SaveOrder<T>>();
  readonly appOrderChange = output<readonly T[]>();

  protected async move(event: CustomEvent<ReorderEndEventDetail>): Promise<void> {
    // Must not reach an enclosing reorder group.
    event.stopPropagation();
    const { from, to, complete } = event.detail;
    // Angular moves the elements, not Ionic.
    complete(false);
    if (from === to) return;
    const before = this.appOrder();
    const rows = before.toSpliced(from, 1).toSpliced(to, 0, before[from]!);
    this.appOrderChange.emit(rows);
    const save = this.saveOrder();
    if (save && !(await save(rows))) this.appOrderChange.emit(before);
  }
}
