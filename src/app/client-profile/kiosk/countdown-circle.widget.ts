import { Component, DestroyRef, inject, output, signal } from '@angular/core';

/** Counts five seconds down in a ring that empties. */
@Component({
  selector: 'app-countdown-cicle',
  host: { role: 'timer' },
  template: `
    <svg width="40" height="40" aria-hidden="true"><circle cx="20" cy="20" r="18" /></svg>
    <span>{{ time() }}</span>
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
      place-items: center;
      width: 40px;
      height: 40px;
    }

    :host > * {
      grid-area: 1 / 1;
    }

    svg {
      rotate: -90deg;
    }

    circle {
      fill: none;
      stroke: var(--brand-ink);
      stroke-width: 2px;
      stroke-dasharray: 113px;
      animation: countdown 5s linear forwards;
    }

    @keyframes countdown {
      to {
        stroke-dashoffset: 113px;
      }
    }
  `,
})
export class CountdownCircleComponent {
  readonly endTimer = output();
  protected readonly time = signal(5);

  constructor() {
    const timer = setInterval(() => {
      this.time.update((time) => time - 1);
      if (this.time()) return;
      clearInterval(timer);
      this.endTimer.emit();
    }, 1000);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
  }
}
