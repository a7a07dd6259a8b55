import { Component, computed, input, output } from '@angular/core';
import { findById } from '#core/base/records-by-id';
import { Trainer } from '#core/models/account/trainer';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { FactLine } from '#core/ui/display/fact-line';
import { NamePipe } from '#core/ui/display/name.pipe';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';

/** The trainer of a session, fixed or to be chosen, above the lines that describe the session. */
@Component({
  selector: 'app-trainer-box',
  imports: [AvatarRandomComponent, Choice, FactLine, Field, NamePipe],
  host: { class: 'card' },
  template: `
    <app-avatar-random-component
      [src]="trainer().photo"
      [first]="trainer().first_name"
      [last]="trainer().last_name"
      [color]="trainer().avatar_color"
      [isClient]="false"
      [size]="48"
    />
    <div>
      @if (isFixed()) {
        <b [innerHTML]="trainer().fullName | name"></b>
      } @else {
        <app-field label="Trainer" isLabelHidden [isWrong]="isWrong()">
          <app-choice
            [options]="options()"
            [chosen]="trainerId()"
            [disabled]="!!trainerId() && trainers().length === 1"
            (chosenChange)="trainerIdChange.emit($event)"
          />
        </app-field>
      }
      @for (line of lines(); track $index) {
        @if (line) {
          <p class="text-soft text-small"><app-fact-line [text]="line" /></p>
        }
      }
    </div>
  `,
  styles: `
    :host {
      --inset: 0;
      display: flex;
      gap: var(--space-3);
      align-items: center;
      padding: var(--space-3) var(--space-4);
    }

    div {
      flex: 1;
      min-width: 0;
    }

    p {
      margin: 2px 0 0;
    }
  `,
})
export class TrainerBox {
  readonly trainers = input.required<readonly Trainer[]>();
  readonly trainerId = input.required<string>();
  readonly isFixed = input(false);
  readonly isWrong = input(false);
  /** Empty ones are left out. */
  readonly lines = input<readonly string[]>([]);
  readonly trainerIdChange = output<string>();

  protected readonly trainer = computed(
    () => findById(this.trainers(), this.trainerId()) ?? new Trainer(Trainer.NO_ASSIGNED_TRAINER),
  );
  protected readonly options = computed(() => {
    const options = optionsOf(this.trainers().map(({ id, fullName }) => ({ id, name: fullName })));
    return this.trainerId() ? options : [{ id: '', name: 'Select Trainer...' }, ...options];
  });
}
