/*
 * Puts sanitised terms into the host element and keeps a signal of the inputs in it that are not
 * ticked. New terms rebuild the content and count again, as does a `change` event that bubbles up
 * from a box. That signal feeds both `isAccepted` and the marking of wrong boxes.
 */
import { Directive, effect, ElementRef, inject, input, signal } from '@angular/core';
import { getLink } from '#core/format/links';
import { sanitizeRichHtml } from '#core/format/rich-html';

/** Shows a provider's terms, whose links and checkboxes work: `<div [appProviderTerms]="terms"></div>`. */
@Directive({ selector: '[appProviderTerms]', host: { '(change)': 'count()' } })
export class ProviderTerms {
  readonly appProviderTerms = input.required<string | undefined>();
  /** Marks the boxes that are not ticked. */
  readonly isWrong = input(false);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly unticked = signal<readonly Element[]>([]);

  constructor() {
    effect(() => {
      const html = withLinks(this.appProviderTerms() ?? '');
      this.element.replaceChildren(sanitizeRichHtml(html, { keepsCheckboxes: true }));
      // The old boxes and their ticks are gone now, so the signal must be filled from the new
      // elements.
      this.count();
    });
    effect(() => {
      // With `isWrong` off the list is empty and the loop clears earlier marks. With it on,
      // ticking a box changes `unticked`, which reruns this effect and unmarks the box.
      const marked = this.isWrong() ? this.unticked() : [];
      for (const box of this.element.querySelectorAll('input'))
        box.classList.toggle('checkbox-error', marked.includes(box));
    });
  }

  isAccepted(): boolean {
    // Terms without any checkbox count as accepted.
    return !this.unticked().length;
  }

  protected count(): void {
    this.unticked.set([...this.element.querySelectorAll('input:not(:checked)')]);
  }
}

/** Providers put a link's address into a click handler, which sanitising removes. The parsed document is inert. */
function withLinks(html: string): string {
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  for (const link of body.querySelectorAll('a')) {
    if (/^https?:/i.test(link.getAttribute('href') ?? '')) continue;
    const texts = [...link.attributes].map(({ value }) => value).concat(link.textContent);
    // Quotes become spaces so that an address inside a call such as `window.open('...')` stands
    // apart from the code around it.
    const address = getLink(texts.join(' ').replace(/['"]/g, ' '));
    if (address) link.setAttribute('href', address.replace(/^www\./i, 'https://$&'));
    else link.removeAttribute('href');
  }
  return body.innerHTML;
}
