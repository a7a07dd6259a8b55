/*
 * Wraps one input in a labelled field and lays a button over its right end. The button flips
 * `isShown`, which switches the input's type, the icon and the spoken label together, while the
 * text goes through `value` to the parent. The input's right padding equals the button's width, so
 * a long password does not run under it. The button has `type="button"`, as it would otherwise
 * submit a surrounding form.
 */
import { Component, input, model, signal } from '@angular/core';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';

/** A row for a password, which can be shown while it is typed. What is projected stands beside the label. */
@Component({
  selector: 'app-password',
  imports: [Field, TextDirective],
  template: `
    <app-field [label]="label()" [isRequired]="isRequired()" [isWrong]="isWrong()">
      <input
        [type]="isShown() ? 'text' : 'password'"
        [id]="fieldId()"
        [name]="name()"
        [autocomplete]="isNew() ? 'new-password' : 'current-password'"
        autocapitalize="off"
        spellcheck="false"
        [(text)]="value"
      />
    </app-field>
    <button
      type="button"
      class="eye"
      [class.is-open]="!isShown()"
      [attr.aria-label]="isShown() ? 'Hide password' : 'Show password'"
      (click)="isShown.set(!isShown())"
    ></button>
    <div class="beside"><ng-content /></div>
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }

    input {
      padding-right: var(--touch);
    }

    .eye {
      position: absolute;
      top: calc(var(--space-2) + 1.4 * var(--text-s) + var(--space-1));
      right: var(--inset, var(--space-4));
      display: grid;
      place-items: center;
      width: var(--touch);
      height: var(--touch);
      background: none;
      border-radius: var(--round-s);
    }

    /* A mask, since nothing else on the sign-in page needs the code of ion-icon. */
    .eye::after {
      width: 20px;
      height: 20px;
      content: '';
      background: var(--ink-soft);
      mask: url('/svg/eye-off-outline.svg') center / contain no-repeat;
    }

    .eye.is-open::after {
      mask-image: url('/svg/eye-outline.svg');
    }

    /* A full touch target that extends upwards, so that it does not cover the field. */
    .beside {
      position: absolute;
      top: -14px;
      right: var(--space-3);
      height: var(--touch);
      font-size: var(--text-s);
    }
  `,
})
export class Password {
  readonly label = input.required<string>();
  readonly value = model.required<string>();
  /**
   * Two rows in one form need different names, or their values can't be told apart by name.
   */
  readonly name = input('password');
  /**
   * Goes to the inner input, not to the host element.
   */
  readonly fieldId = input<string>();
  /** Lets a password manager suggest a new password instead of filling in the stored one. */
  readonly isNew = input(false);
  readonly isRequired = input(false);
  readonly isWrong = input(false);

  /**
   * Local to each row, so showing one password leaves a second row hidden. The icon tells what a
   * tap will do: an open eye while the text is hidden.
   */
  protected readonly isShown = signal(false);
}
