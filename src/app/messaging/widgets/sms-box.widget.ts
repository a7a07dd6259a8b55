/*
 * Edits the text of an SMS and shows the characters used, the limit and the cost in credits. The
 * text and the UNICODE flag are two-way models shared with the parent, while the limit and the
 * cost are computed from them through SmsCreditCounter. Typing and switching both pass the text
 * through the same cut, so an edit made here ends up within the limit of the current mode.
 */
import { booleanAttribute, Component, computed, input, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Hint } from '#core/ui/display/hint.directive';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { SmsCreditCounter } from '../data/sms-credit-counter';
import { LimitToDirective } from './limit-to.directive';

/** The text of an SMS, with its length, its cost and the UNICODE switch. */
@Component({
  selector: 'app-sms-box',
  imports: [Card, Field, Hint, IonIcon, LimitToDirective, Switch],
  template: `
    <app-card [heading]="heading()">
      <app-field label="SMS text" isLabelHidden [isWrong]="isWrong()">
        <textarea
          #box
          id="messaging-form-sms-body"
          rows="4"
          placeholder="Write message…"
          [limit-to]="smsMaxLength()"
          [value]="smsBody()"
          (input)="onSmsBodyChange(box)"
        ></textarea>
      </app-field>
      <div class="usage text-small">
        <span>
          Characters used
          <b [class.text-danger]="smsBody().length >= smsMaxLength()">{{ smsBody().length }}/{{ smsMaxLength() }}</b>
          | SMS Credits:
          <b [class.text-danger]="warnsOfCredits() && calculatedCredits() > 1">{{ calculatedCredits() }}</b>
        </span>
        <button
          type="button"
          class="icon-button"
          aria-label="About SMS credits"
          appHint="A standard single SMS is 160 characters. You can exceed this up to a total of 4 SMS parts for longer messages, but each additional part charges another SMS credit."
        >
          <ion-icon name="information-circle-outline" aria-hidden="true" />
        </button>
      </div>
      <app-switch
        label="Enable UNICODE support"
        [checked]="isUnicodeEnabled()"
        (checkedChange)="onUnicodeChange($event)"
      >
        <button
          end
          type="button"
          class="icon-button"
          aria-label="About UNICODE"
          appHint="UNICODE is useful to support Emoji's and languages such as Arabic. Maximum length allowed for UNICODE content is 70 characters. Only enable UNICODE to send characters that are not standard characters."
        >
          <ion-icon name="information-circle-outline" aria-hidden="true" />
        </button>
      </app-switch>
    </app-card>
    @if (isUnicodeEnabled()) {
      <p class="notify">Maximum length allowed for unicode content is 70 characters</p>
    }
  `,
  styles: `
    .usage {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding-left: var(--space-4);
    }
  `,
})
export class SmsBox {
  readonly smsBody = model.required<string>();
  /** Undefined until the switch is touched. */
  readonly isUnicodeEnabled = model<boolean | undefined>();
  readonly heading = input('');
  readonly isWrong = input(false);
  /** Shows a cost of two credits or more in the error colour. */
  readonly warnsOfCredits = input(false, { transform: booleanAttribute });

  /**
   * The double negation turns the undefined of an untouched switch into false, so the limit of
   * standard text applies until UNICODE is turned on.
   */
  protected readonly smsMaxLength = computed(() => SmsCreditCounter.maxLength(!!this.isUnicodeEnabled()));
  protected readonly calculatedCredits = computed(() =>
    SmsCreditCounter.credits(this.smsBody(), !!this.isUnicodeEnabled()),
  );

  /** The input event also covers a paste and dictation. */
  protected onSmsBodyChange(box: HTMLTextAreaElement): void {
    // The cut text is written to the textarea itself, not just to the model. When the text was
    // already at the limit and one more character is typed, the cut can give the very string the
    // model holds; the binding then sees no change and would leave the extra character on screen.
    if (box.value.length > this.smsMaxLength()) box.value = SmsCreditCounter.cut(box.value, !!this.isUnicodeEnabled());
    this.smsBody.set(box.value);
  }

  protected onUnicodeChange(isOn: boolean): void {
    this.isUnicodeEnabled.set(isOn);
    // The limit differs between the modes, so the present text is cut at once instead of at the
    // next keystroke. What is cut off is not kept, and switching back doesn't restore it.
    this.smsBody.update((text) => SmsCreditCounter.cut(text, isOn));
  }
}
