import { computed, inject, Signal, signal } from '@angular/core';
import { AppConstants } from '../../base/app-constants';
import { joinMarkup, Text } from '../../format/markup';
import { ToastService } from '../../feedback/toast.service';
import { isEmpty } from '../../format/checks';
import { injectReveal } from '../layout/reveal';

/** One validation rule. The first that fails gives the toast; every failing field is marked. */
export interface Rule<T> {
  readonly field: keyof T & string;
  readonly isBroken: (form: T) => boolean;
  readonly message: Text;
  /** Shown as an info toast instead of an error. */
  readonly isHint?: boolean;
}

/** The rule of a starred field. Unless `isBroken` says otherwise, it fails while the field is blank. */
export const required = <T>(
  field: keyof T & string,
  isBroken: (form: T) => boolean = (form) => isEmpty(form[field]),
): Rule<T> => ({ field, isBroken, message: AppConstants.ALL_FIELDS_REQUIRED_MESSAGE });

interface Marks<T> {
  /** The fields that failed at the last check and have not been corrected since: `[isWrong]="marks.wrong().has('email')"`. */
  readonly wrong: Signal<ReadonlySet<keyof T & string>>;
  /**
   * Validates the form, marks invalid fields, shows the first error and scrolls to it. True when valid.
   * Pass a live record, or a signal or function that gives the form: a plain copy does not signal a correction.
   */
  check(form: T | (() => T)): boolean;
  /** Clears all marks. */
  reset(): void;
}

/** Takes the rules, or a function that returns them when they depend on loaded data. `saysAll` lists every failure in the toast. */
export function injectMarks<T extends object>(
  rules: readonly Rule<T>[] | (() => readonly Rule<T>[]),
  { saysAll = false } = {},
): Marks<T> {
  const toast = inject(ToastService);
  const reveal = injectReveal();
  const stillBroken = signal<() => readonly Rule<T>[]>(() => []);
  return {
    wrong: computed(() => new Set(stillBroken()().map((rule) => rule.field))),
    reset: () => stillBroken.set(() => []),
    check: (form) => {
      const isBroken = (rule: Rule<T>) => rule.isBroken(typeof form === 'function' ? form() : form);
      const broken = (typeof rules === 'function' ? rules() : rules).filter(isBroken);
      stillBroken.set(() => broken.filter(isBroken));
      const [first] = broken;
      if (!first) return true;
      toast.show(
        saysAll ? joinMarkup(broken.map(({ message }) => message)) : first.message,
        first.isHint ? 'info' : 'danger',
      );
      reveal('.has-error');
      return false;
    },
  };
}
