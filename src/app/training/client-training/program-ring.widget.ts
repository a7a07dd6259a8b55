/*
 * Draws a ring whose coloured arc covers the share of the program's days that have passed, with
 * the days left as text in the middle. Arc, text and aria label all derive from the one `program`
 * input, so they change together.
 */
import { Component, computed, input } from '@angular/core';
import { WorkoutProgram } from '#core/models/training/workout-program';

/** How much of an assigned program has passed, around the days that are left. */
@Component({
  selector: 'app-program-ring',
  host: { role: 'img', '[attr.aria-label]': "title() + ' left'" },
  template: `
    <svg viewBox="0 0 60 60">
      <circle cx="30" cy="30" r="27" />
      <circle class="passed" cx="30" cy="30" r="27" pathLength="100" [style.stroke-dasharray]="percent() + ' 100'" />
      <text x="30" y="34">{{ title() }}</text>
    </svg>
  `,
  styles: `
    svg {
      display: block;
      width: 3.75rem;
      margin-block: var(--space-2);
    }

    circle {
      fill: none;
      stroke: var(--line);
      stroke-width: 5;
    }

    .passed {
      stroke: var(--brand-ink);
      transform-origin: center;
      rotate: -90deg;
      transition: stroke-dasharray 300ms;
    }

    text {
      font-size: 11px;
      font-weight: 600;
      text-anchor: middle;
      fill: var(--ink);
    }
  `,
})
export class ProgramRing {
  readonly program = input.required<WorkoutProgram>();

  /**
   * A missing or non-numeric count becomes 0, so the text then reads "0 days".
   */
  private readonly remaining = computed(() => Number(this.program().program_remaining_days) || 0);
  protected readonly title = computed(() => `${this.remaining()} ${this.remaining() === 1 ? 'day' : 'days'}`);
  /**
   * 28 days with 7 remaining give 75, which the arc takes as is because its `pathLength` is 100.
   * More days remaining than the duration would give a negative share and is held at 0. A duration
   * of 0 or none also gives 0, not a division by zero.
   */
  protected readonly percent = computed(() => {
    const days = Number(this.program().program_duration_days);
    return days ? Math.max(0, ((days - this.remaining()) / days) * 100) : 0;
  });
}
