import { DestroyRef, Directive, ElementRef, inject, input, signal } from '@angular/core';

const LIFETIME = 3000;

/** Shows a short explanation beside its element on tap, for three seconds: `<button appHint="Only the owner…">`. */
@Directive({
  selector: '[appHint]',
  host: { '(click)': 'show($event)', '[attr.aria-description]': 'appHint()' },
})
export class Hint {
  readonly appHint = input.required<string>();
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly bubble = document.createElement('div');
  private readonly hiding = signal<ReturnType<typeof setTimeout> | undefined>(undefined);

  constructor() {
    this.bubble.className = 'hint';
    this.bubble.setAttribute('role', 'tooltip');
    inject(DestroyRef).onDestroy(() => this.bubble.remove());
  }

  protected show(event: Event): void {
    event.stopPropagation();
    if (!this.appHint()) return;
    this.bubble.textContent = this.appHint();
    document.body.append(this.bubble);
    const anchor = this.element.getBoundingClientRect();
    const { width, height } = this.bubble.getBoundingClientRect();
    const left = Math.min(Math.max(8, anchor.left + anchor.width / 2 - width / 2), innerWidth - width - 8);
    const isBelow = anchor.top < height + 16;
    this.bubble.style.left = `${left}px`;
    this.bubble.style.top = `${isBelow ? anchor.bottom + 8 : anchor.top - height - 8}px`;
    clearTimeout(this.hiding());
    this.hiding.set(setTimeout(() => this.bubble.remove(), LIFETIME));
  }
}
