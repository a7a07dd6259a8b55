import { afterNextRender, booleanAttribute, Directive, inject, Injector, input, output } from '@angular/core';
import { Text } from '../../format/markup';

/** The base of switch and checkbox. Both are controlled by `checked`, so a change that is not applied is reverted. */
@Directive({ host: { class: 'on-off', '[class.has-error]': 'isWrong()' } })
export abstract class OnOff {
  readonly label = input<Text>('');
  readonly note = input<Text>();
  readonly checked = input<boolean | null>();
  readonly checkedChange = output<boolean>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly isWrong = input(false);

  private readonly injector = inject(Injector);

  protected change({ target, detail }: CustomEvent<{ readonly checked: boolean }>): void {
    const control = target as HTMLIonToggleElement | HTMLIonCheckboxElement;
    afterNextRender(() => (control.checked = !!this.checked()), { injector: this.injector });
    this.checkedChange.emit(detail.checked);
  }
}
