/*
 * Lets the user switch weekdays on and off and closes with the chosen ones as assignedDays. The
 * list is rebuilt from WEEKDAYS at every step, so it keeps that order and holds no duplicates or
 * unknown ids. Saving with no day chosen gives an empty list.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { WEEKDAYS } from '#core/models/payments/repeat';
import { OptionTiles } from '#core/ui/form/option-tiles';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';

/** Chooses the weekdays on which a workout applies; "1" is Monday. */
@Component({
  selector: 'app-assign-days-modal',
  imports: [Card, Frame, OptionTiles],
  template: `
    <app-frame title="Assigned Days" action="Save" (confirm)="dialog.close({ assignedDays: days() })">
      <app-card>
        <app-option-tiles
          label="Choose which days of the week (optional)"
          isWeek
          [tiles]="WEEKDAYS"
          [chosen]="days()"
          (toggled)="toggle($event.id, $event.isOn)"
        />
      </app-card>
    </app-frame>
  `,
})
export class AssignDaysModalComponent {
  readonly assignedDays = input<unknown>();
  readonly dialog = inject<DialogRef<{ readonly assignedDays: readonly string[] }>>(DialogRef);

  protected readonly WEEKDAYS = WEEKDAYS;
  /**
   * Anything but an array counts as no days. Toggling changes this copy and leaves the input
   * untouched.
   */
  protected readonly days = linkedSignal(() => {
    const given = this.assignedDays();
    return daysWhere((day) => Array.isArray(given) && given.includes(day));
  });

  protected toggle(toggled: string, isOn: boolean): void {
    // The toggled day takes its new state and the others keep theirs: switching "3" off in "1",
    // "3" leaves "1".
    this.days.update((days) => daysWhere((day) => (day === toggled ? isOn : days.includes(day))));
  }
}

/**
 * May stand below the class, as it is first called when an instance exists.
 */
const daysWhere = (isOn: (day: string) => boolean) => WEEKDAYS.map(({ id }) => id).filter(isOn);
