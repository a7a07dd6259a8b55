import { afterNextRender, ElementRef, inject, Injector } from '@angular/core';

/**
 * Brings the first place of a page that fits into sight, once what was just changed is drawn:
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
