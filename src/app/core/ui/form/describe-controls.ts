import { afterRenderEffect, ElementRef, inject, Signal } from '@angular/core';

/** Keeps an ARIA state on the controls inside a component. They are projected, so no binding reaches them. */
export function describeControls(attribute: 'aria-invalid' | 'aria-required', state: Signal<boolean>): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  afterRenderEffect(() => {
    const isOn = state();
    for (const control of host.querySelectorAll('input, select, textarea')) {
      if (isOn) control.setAttribute(attribute, 'true');
      else control.removeAttribute(attribute);
    }
  });
}
