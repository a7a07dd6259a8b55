import { computed, Service, signal } from '@angular/core';
import { businessTime } from '../format/business-time';
import { formatDate } from '../format/dates';

const A_MINUTE = 60_000;

/** The business's time for all screens that show it, to the minute: a page may stay open for days. */
@Service()
export class ClockService {
  private readonly time = signal(Date.now());
  readonly now = computed(() => businessTime(this.time() / 1000));
  /** "yyyy-MM-dd" */
  readonly today = computed(() => formatDate(this.now()));

  constructor() {
    const tick = () => this.time.set(Date.now());
    setInterval(tick, A_MINUTE);
    // Timers stop while the phone sleeps.
    document.addEventListener('visibilitychange', tick);
  }
}
