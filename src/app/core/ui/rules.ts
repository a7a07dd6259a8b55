import { inject, Signal, signal } from '@angular/core';
import { Text } from '../feedback/markup';
import { ToastService } from '../feedback/toast.service';

/** One rule of a form. The first that fails gives the notice; every field that fails its rule is marked. */
export interface Rule<T> {
  readonly field: keyof T & string;
  readonly isBroken: (form: T) => boolean;
  readonly message: Text;
}

interface Marks<T> {
  /** The fields that failed at the last check: `[isWrong]="marks.wrong().has('email')"`. */
  readonly wrong: Signal<ReadonlySet<keyof T & string>>;
  /** Checks the form, marks what is wrong, and says the first thing. True when all is well. */
  check(form: T): boolean;
}

export function injectMarks<T extends object>(rules: readonly Rule<T>[]): Marks<T> {
  const toast = inject(ToastService);
  const wrong = signal<ReadonlySet<keyof T & string>>(new Set());
  return {
    wrong: wrong.asReadonly(),
    check: (form) => {
      const broken = rules.filter((rule) => rule.isBroken(form));
      wrong.set(new Set(broken.map((rule) => rule.field)));
      if (broken[0]) toast.danger(broken[0].message);
      return !broken.length;
    },
  };
}
