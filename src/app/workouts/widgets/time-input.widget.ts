import { Component, input, linkedSignal, model } from '@angular/core';
import { OnlyNumberDirective } from '#core/ui/form/only-number.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { selectAll } from './select-all';

interface Boxes {
  readonly min: string;
  readonly sec: string;
}

const toSeconds = ({ min, sec }: Boxes) => (parseInt(min, 10) || 0) * 60 + (parseInt(sec, 10) || 0);

/** A time of whole seconds as minutes and seconds: `<app-time-input [(control)]="cell.value" />`. */
@Component({
  selector: 'app-time-input',
  imports: [OnlyNumberDirective, TextDirective],
  template: `
    @for (box of BOXES; track box.key) {
      <input
        #field
        type="tel"
        appOnlyNumber
        [class.underlined]="!recordForm()"
        [placeholder]="box.key"
        [attr.aria-label]="label() + ' ' + box.name"
        [text]="boxes()[box.key]"
        (textChange)="type(box.key, $event)"
        (focus)="selectAll(field)"
      />
    }
  `,
  styleUrl: './set-box.scss',
})
export class TimeInputComponent {
  /** Seconds; what is typed comes back as text. */
  readonly control = model.required<string | number>();
  readonly label = input('Time');
  /** Boxed, as in the recorders; otherwise underlined. */
  readonly recordForm = input(true);

  protected readonly selectAll = selectAll;
  protected readonly BOXES = [
    { key: 'min', name: 'minutes' },
    { key: 'sec', name: 'seconds' },
  ] as const;
  /** What was typed stays as typed, such as 1 and 75, while it still is the control's value. */
  protected readonly boxes = linkedSignal<number, Boxes>({
    source: () => Number(this.control() ?? 0),
    computation: (seconds, before) => {
      if (Number.isNaN(seconds)) return before?.value ?? { min: '', sec: '' };
      if (before && toSeconds(before.value) === seconds) return before.value;
      return { min: String(Math.floor(seconds / 60)), sec: String(seconds % 60) };
    },
  });

  protected type(box: keyof Boxes, text: string): void {
    this.boxes.update((boxes) => ({ ...boxes, [box]: text }));
    this.control.set(String(toSeconds(this.boxes())));
  }
}
