import { Component, input, output } from '@angular/core';

const COLORS = [
  ...['#36A000', '#EAF5E5', '#EAC94C', '#FCF8E5', '#7956EC', '#F1EEFD'],
  ...['#FF8E64', '#FCF9ED', '#2FB9F8', '#EAF8FE', '#838C9E', '#D50000'],
  ...['#F4511E', '#33B679', '#039BE5', '#7986CB', '#E67C73', '#F6BF26'],
  ...['#0B8043', '#3F51B5', '#8E24AA', '#616161', '#FFFFFF', '#000000'],
];

/** A card of colours, opened beside a colour setting. The page shows and hides it. */
@Component({
  selector: 'app-color-picker',
  host: { class: 'card' },
  template: `
    @if (label()) {
      <p>{{ label() }}</p>
    }
    <div>
      @for (color of COLORS; track color) {
        <button type="button" [attr.aria-label]="color" (click)="choose(color)">
          <i [style.background]="color"></i>
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      width: fit-content;
      margin: 0;
      padding: var(--space-2);
    }

    p {
      margin: 0;
      padding: var(--space-2) var(--space-2) 0;
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: 600;
      text-transform: uppercase;
    }

    div {
      display: grid;
      grid-template-columns: repeat(6, var(--touch));
    }

    button {
      display: grid;
      place-items: center;
      height: var(--touch);
      padding: 0;
      background: none;
      border-radius: var(--round-s);
    }

    i {
      width: 20px;
      height: 20px;
      border: 1px solid var(--line);
      border-radius: 6px;
    }
  `,
})
export class ColorPickerComponent {
  readonly label = input('');
  readonly colorChange = output<string>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- nothing inside the card has an event of this name
  readonly close = output();

  protected readonly COLORS = COLORS;

  protected choose(color: string): void {
    this.colorChange.emit(color);
    this.close.emit();
  }
}
