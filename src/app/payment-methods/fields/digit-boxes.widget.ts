/*
 * Splits one number over several masked inputs, each bound to its own key of a shared record. The
 * box definitions drive everything: a placeholder's length sets the mask, the digit limit and the
 * relative width of its box. Edits go straight into `record`, so the parent reads the parts from
 * there.
 */
import { Component, input } from '@angular/core';
import { DigitsDirective } from './digits.directive';

export interface DigitBox<K extends string> {
  readonly key: K;
  readonly label: string;
  /** Its length is the number of digits that the box takes. */
  readonly placeholder: string;
}

/**
 * Other placeholders may be passed, but their length also sets the limit: `123` allows three
 * digits.
 */
export const bsbBoxes = (first = '123', second = '456'): DigitBox<'bsb1' | 'bsb2'>[] => [
  { key: 'bsb1', label: 'BSB, first half', placeholder: first },
  { key: 'bsb2', label: 'BSB, second half', placeholder: second },
];

/**
 * The caller names the bank and branch keys, because records differ in where they keep them. The
 * lengths 2, 4, 7 and 2 make 15 digits in all.
 */
export const newZealandBoxes = <K extends string>(bank: K, branch: K): DigitBox<K | 'accountNo1' | 'accountNo2'>[] => [
  { key: bank, label: 'Bank', placeholder: 'XX' },
  { key: branch, label: 'Branch', placeholder: 'XXXX' },
  { key: 'accountNo1', label: 'Account', placeholder: 'XXXXXXX' },
  { key: 'accountNo2', label: 'Suffix', placeholder: 'XX' },
];

/** One number in several boxes with dashes between them. Writes into a live record. */
@Component({
  selector: 'app-digit-boxes',
  imports: [DigitsDirective],
  template: `
    @for (box of boxes(); track box.key) {
      @let size = box.placeholder.length;
      @if (!$first) {
        <span aria-hidden="true">-</span>
      }
      <span [class.has-error]="wrong().has(box.key)" [style.flex]="size + 2">
        @if (disabled()) {
          <input disabled [attr.aria-label]="box.label" [placeholder]="box.placeholder" [value]="digitsIn(box)" />
        } @else {
          <input
            [attr.aria-label]="box.label"
            [placeholder]="box.placeholder"
            [mask]="'0'.repeat(size)"
            [digits]="digitsIn(box)"
            (digitsChange)="write(box, $event)"
          />
        }
      </span>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--space-1);
      align-items: center;
    }

    input {
      padding-inline: var(--space-1) !important;
      text-align: center;
    }
  `,
})
export class DigitBoxes<K extends string> {
  readonly boxes = input.required<readonly DigitBox<K>[]>();
  /**
   * `NoInfer` lets `K` come from `boxes` alone, so the record is checked against those keys
   * instead of widening them.
   */
  readonly record = input.required<Partial<Record<NoInfer<K>, string>>>();
  readonly wrong = input.required<ReadonlySet<string>>();
  /**
   * A disabled box is a plain input without the mask: it shows the stored text as it is and writes
   * nothing back.
   */
  readonly disabled = input(false);

  protected digitsIn({ key }: DigitBox<K>): string {
    return this.record()[key] ?? '';
  }

  protected write({ key }: DigitBox<K>, digits: string): void {
    this.record()[key] = digits;
  }
}
