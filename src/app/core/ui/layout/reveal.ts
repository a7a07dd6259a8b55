import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * Scrolls the first element that matches a selector into view, after the next render:
 * `readonly reveal = injectReveal()`, then `reveal('.has-error')`.
 */
export function injectReveal(): (selector: string) => void {
  const injector = inject(Injector);
  const page = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  return (selector) =>
    void afterNextRender(() => page?.querySelector(selector)?.scrollIntoView({ behavior: 'smooth', block: 'center' }), {
      injector,
    });
}
