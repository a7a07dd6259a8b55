import { Service, signal } from '@angular/core';

const A_MINUTE = 60_000;

/** The time for all screens that show it, to the minute. */
@Service()
export class ClockService {
  private readonly time = signal(new Date());
  readonly now = this.time.asReadonly();

  constructor() {
    const tick = () => this.time.set(new Date());
    setInterval(tick, A_MINUTE);
    // Timers stop while the phone sleeps.
    document.addEventListener('visibilitychange', tick);
  }
}
