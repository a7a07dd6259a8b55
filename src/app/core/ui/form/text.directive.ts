import { Directive, ElementRef, inject, input, output } from '@angular/core';

/** Two-way binding for a text field: `<input [(text)]="form.email" />`. */
@Directive({
  selector: 'input[text], textarea[text]',
  host: { '[value]': "text() ?? ''", '(input)': 'textChange.emit(field.value)' },
})
export class TextDirective {
  readonly text = input<string | null>();
  readonly textChange = output<string>();

  protected readonly field = inject<ElementRef<HTMLInputElement | HTMLTextAreaElement>>(ElementRef).nativeElement;
}
