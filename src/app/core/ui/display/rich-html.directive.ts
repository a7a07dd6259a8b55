import { Directive, effect, ElementRef, inject, input, PendingTasks } from '@angular/core';

/** Shows what a business wrote with formatting, or a document of the server: `<div [appRichHtml]="terms"></div>`. */
@Directive({ selector: '[appRichHtml]', host: { class: 'formatted' } })
export class RichHtml {
  readonly appRichHtml = input.required<string | null | undefined>();
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly tasks = inject(PendingTasks);

  constructor() {
    effect(() => {
      const html = this.appRichHtml() ?? '';
      if (!/[<&]/.test(html)) this.element.textContent = html;
      else this.tasks.run(() => this.show(html));
    });
  }

  private async show(html: string): Promise<void> {
    const { sanitizeRichHtml } = await import('../../format/rich-html');
    if (html === this.appRichHtml()) this.element.replaceChildren(sanitizeRichHtml(html));
  }
}
