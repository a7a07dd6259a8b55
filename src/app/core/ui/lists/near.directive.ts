import { DestroyRef, Directive, effect, ElementRef, inject, input, output } from '@angular/core';

/**
 * Emits when its element, placed below the rendered rows, comes near the viewport:
 * `<div [appNear]="rows.length" (near)="more()">`. A new value asks again, since the element may still be near.
 */
@Directive({ selector: '[appNear]' })
export class Near {
  readonly appNear = input.required<unknown>();
  readonly near = output();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const watch = new IntersectionObserver(
      (entries) => {
        if (entries.at(-1)?.isIntersecting) this.near.emit();
      },
      // `scrollMargin` looks ahead inside a scroll container, where `rootMargin` has no effect.
      { rootMargin: '300px', scrollMargin: '300px' },
    );
    effect(() => {
      this.appNear();
      watch.unobserve(element);
      watch.observe(element);
    });
    inject(DestroyRef).onDestroy(() => watch.disconnect());
  }
}
