import { Component, computed, inject, input, signal } from '@angular/core';
import { AppConstants } from '#core/base/app-constants';
import { ToastService } from '#core/feedback/toast.service';
import { choiceAmong } from '#core/state/choice-among';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { isPauseReversed, PauseChoice } from '../data/period-rules';

export interface PauseOptions {
  readonly pauseFromOptions: readonly PauseChoice[];
  readonly pauseToOptions: readonly PauseChoice[];
  /** The ids chosen at first. */
  readonly pauseFrom?: string;
  readonly pauseTo?: string;
}

const idsOf = (choices: readonly PauseChoice[]) => choices.map(({ id }) => id);
const named = (choices: readonly PauseChoice[]) => choices.map(({ id, title }) => ({ id, name: title }));

/** From when to when a pause runs. It shows only where there is a choice; its dialog asks `read()` on saving. */
@Component({
  selector: 'app-pause-range',
  imports: [Card, Choice, Field, Switch],
  template: `
    @if (hasChoice()) {
      <app-card>
        <app-switch
          label="Set pause date range"
          [checked]="isSetPauseRange()"
          (checkedChange)="isSetPauseRange.set($event)"
        />
        @if (isSetPauseRange()) {
          <app-field label="Pause from"><app-choice [options]="starts()" [(chosen)]="pauseFrom" /></app-field>
          <app-field label="Pause to"><app-choice [options]="ends()" [(chosen)]="pauseTo" /></app-field>
        }
      </app-card>
    }
  `,
})
export class PauseRange {
  readonly options = input.required<PauseOptions>();

  private readonly toast = inject(ToastService);
  protected readonly starts = computed(() => named(this.options().pauseFromOptions));
  protected readonly ends = computed(() => named(this.options().pauseToOptions));
  protected readonly hasChoice = computed(() => this.starts().length > 1 && this.ends().length > 1);
  /** Undefined until it is touched, and then left out of the request. */
  protected readonly isSetPauseRange = signal<boolean | undefined>(undefined);
  protected readonly pauseFrom = choiceAmong(
    () => idsOf(this.options().pauseFromOptions),
    () => this.options().pauseFrom ?? '',
  );
  protected readonly pauseTo = choiceAmong(
    () => idsOf(this.options().pauseToOptions),
    () => this.options().pauseTo ?? '',
  );

  /** The switch and the ids; while it is off, the first choices. A toast refuses a date that is missing, and an end before the start. */
  read(): { isSet?: boolean; from?: string; to?: string } | undefined {
    const { pauseFromOptions, pauseToOptions } = this.options();
    const isSet = this.isSetPauseRange();
    if (this.hasChoice() && !isSet) return { isSet, from: pauseFromOptions[0]?.id, to: pauseToOptions[0]?.id };
    const from = this.pauseFrom() || undefined;
    const to = this.pauseTo() || undefined;
    const start = pauseFromOptions.find(({ id }) => id === from);
    const end = pauseToOptions.find(({ id }) => id === to);
    const isComplete = start && end;
    if (!isSet || (isComplete && !isPauseReversed(start, end))) return { isSet, from, to };
    // Without an end, the server would pause for good.
    this.toast.danger(
      isComplete ? 'Pause to date must be greater than pause from date' : AppConstants.ALL_FIELDS_REQUIRED_MESSAGE,
    );
    return undefined;
  }
}
