import { booleanAttribute, Component, inject, input, linkedSignal, OnInit, output, signal } from '@angular/core';
import { ToastService } from '../../feedback/toast.service';
import { DateTime, DateTimePipe } from '../display/date-time.pipe';
import { toDay } from '../../format/day';

/**
 * A date in the business's format; a tap opens the native picker, an invisible input on top of it. A date
 * out of range is rejected with a toast, and the control returns to its initial date.
 */
@Component({
  selector: 'app-date-control',
  imports: [DateTimePipe],
  host: { class: 'control' },
  template: `
    <span aria-hidden="true" [class.text-soft]="!day()">{{ day() | dateTime: TRAINER_FORMAT }}</span>
    <input
      #field
      type="date"
      [attr.id]="controlId()"
      [disabled]="disabled()"
      [value]="day()"
      (click)="open(field)"
      (change)="pick(field)"
      (blur)="isAllowed() || goBack()"
    />
  `,
  styles: `
    :host {
      position: relative;
      display: inline-flex;
      align-items: center;
      width: auto;
    }

    input {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      cursor: pointer;
      opacity: 0;
    }
  `,
})
export class DateControlComponent implements OnInit {
  /** A date text; a time in it is left out. */
  readonly model = input<string | null>();
  readonly minDate = input<string | null>();
  readonly maxDate = input<string | null>();
  readonly messageMindate = input<string>();
  readonly hideMessage = input(false, { transform: booleanAttribute });
  readonly controlId = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** "yyyy-MM-dd", or an empty text. */
  readonly modelChange = output<string>();

  protected readonly TRAINER_FORMAT = DateTime.TRAINER_FORMAT;
  protected readonly day = linkedSignal(() => toDay(this.model()));
  private readonly initialDate = signal('');
  private readonly toast = inject(ToastService);

  ngOnInit(): void {
    this.initialDate.set(this.day());
  }

  /** On a phone the tap itself opens the picker; in a browser only the input's icon would. */
  protected open(field: HTMLInputElement): void {
    try {
      field.showPicker();
    } catch {
      // `showPicker` is unsupported, or blocked in a cross-origin frame: the tap's default action remains.
    }
  }

  protected pick(field: HTMLInputElement): void {
    this.set(field.value);
    if (!this.isAllowed()) {
      this.goBack();
      field.value = this.day();
    }
  }

  protected isAllowed(): boolean {
    const day = this.day();
    const min = toDay(this.minDate());
    const max = toDay(this.maxDate());
    if (!day) return true;
    if (min && day < min) {
      this.tell(this.messageMindate() || `Please don't choose date before ${this.minDate()}`);
      return false;
    }
    if (max && day > max) {
      this.tell(`Please don't choose date after ${this.maxDate()}`);
      return false;
    }
    return true;
  }

  protected goBack(): void {
    this.set(this.initialDate());
  }

  private set(day: string): void {
    this.day.set(day);
    this.modelChange.emit(day);
  }

  private tell(message: string): void {
    if (!this.hideMessage()) this.toast.danger(message);
  }
}
