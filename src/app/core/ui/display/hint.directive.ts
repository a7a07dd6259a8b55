import { computed, Directive, ElementRef, inject, input } from '@angular/core';
import { plainText } from '../../format/plain-text';

/** Shows a short explanation beside its element on tap, for three seconds: `<button appHint="Only the owner…">`. */
@Directive({
  selector: '[appHint]',
  host: { '(click)': 'show($event)', '[attr.aria-description]': 'text()' },
})
export class Hint {
  readonly appHint = input.required<string>();
  protected readonly text = computed(() => plainText(this.appHint()));
  readonly hintLifetime = input(3000);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected show(event: Event): void {
    event.stopPropagation();
    document.querySelector('.hint')?.remove();
    if (!this.appHint()) return;
    const bubble = document.createElement('div');
    bubble.className = 'hint';
    bubble.setAttribute('role', 'tooltip');
    bubble.textContent = this.text();
    document.body.append(bubble);
    const anchor = this.element.getBoundingClientRect();
    const { width, height } = bubble.getBoundingClientRect();
    const left = Math.min(Math.max(8, anchor.left + anchor.width / 2 - width / 2), innerWidth - width - 8);
    const isBelow = anchor.top < height + 16;
    bubble.style.left = `${left}px`;
    bubble.style.top = `${isBelow ? anchor.bottom + 8 : anchor.top - height - 8}px`;
    setTimeout(() => bubble.remove(), this.hintLifetime());
  }
}
