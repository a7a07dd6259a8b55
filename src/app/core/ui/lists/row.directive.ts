import { Directive, inject, input, TemplateRef } from '@angular/core';
import { ListState } from '../../state/list-state';

export interface RowContext<T> {
  readonly $implicit: T;
  readonly index: number;
}

/** The template of one row: `<app-note *appRow="let note of notes" [note]="note" />`. */
@Directive({ selector: '[appRow]' })
export class Row<T> {
  readonly appRowOf = input.required<ListState<T>>();
  readonly template = inject<TemplateRef<RowContext<T>>>(TemplateRef);

  static ngTemplateContextGuard<T>(_: Row<T>, context: unknown): context is RowContext<T> {
    return true;
  }
}
