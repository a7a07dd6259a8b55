import { Component, computed, input } from '@angular/core';

/** Skeleton rows, shown while a list loads. */
@Component({
  selector: 'app-placeholder',
  template: `
    @for (line of lines(); track $index) {
      <div><i></i><span></span></div>
    }
  `,
  host: { class: 'card', role: 'status', 'aria-label': 'Loading' },
  styles: `
    div {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      padding: var(--space-3) var(--space-4);
    }

    i,
    span {
      width: 36px;
      height: 36px;
      background: linear-gradient(90deg, var(--line), var(--gray-background), var(--line)) 0 0 / 200% 100%;
      border-radius: 18px;
      animation: shine 1.4s linear infinite;
    }

    span {
      flex: 1;
      height: 14px;
    }

    @keyframes shine {
      to {
        background-position: -200% 0;
      }
    }
  `,
})
export class Placeholder {
  readonly rows = input(6);
  protected readonly lines = computed(() => Array.from({ length: this.rows() }));
}
