import { inject, Sanitizer, SecurityContext } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/**
 * Angular's sanitiser parses each `[innerHTML]` value as a document, which was half the work of rendering a long
 * list. Without a "<" a text holds no element, and nothing that could be removed.
 */
export class QuickSanitizer implements Sanitizer {
  private readonly sanitizer = inject(DomSanitizer);

  sanitize(context: SecurityContext, value: object | string | null): string | null {
    const isPlain = context === SecurityContext.HTML && typeof value === 'string' && !value.includes('<');
    return isPlain ? value : this.sanitizer.sanitize(context, value);
  }
}
