/*
 * Shows a program's description and duration above a short menu, and closes with the chosen key
 * for the opener to act on. Neither choice is carried out here: the opener shows the clients or
 * handles the removal. Removing first asks for confirmation through the menu entry's attempt.
 */
import { Component, computed, inject, input } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { Menu, MenuEntry } from '#core/ui/layout/menu';
import { ProgramClient } from '../../data/program.service';

const QUESTION = {
  message: 'Are you sure you want to remove this program?',
  no: 'Close',
  isDanger: true,
  isLocked: true,
};

/** The menu of a program, under its facts. */
@Component({
  selector: 'app-workout-programs-settings-modal',
  imports: [Menu],
  template: `
    <app-menu [title]="program().program_name" [entries]="entries()">
      <p class="note pre-line">{{ program().program_description }}</p>
      @if (weeks(); as weeks) {
        <p class="note">Duration: {{ weeks }} {{ weeks === 1 ? 'week' : 'weeks' }}</p>
      }
    </app-menu>
  `,
})
export class WorkoutProgramsSettingsModalComponent {
  readonly program = input.required<WorkoutProgram>();
  readonly assignedClients = input<readonly ProgramClient[]>([]);
  readonly dialog = inject<DialogRef<'clients' | 'remove'>>(DialogRef);

  private readonly alert = inject(AlertService);
  /**
   * "1" becomes 1, so the singular test in the template works. Zero or an unreadable value is
   * falsy and hides the duration line.
   */
  protected readonly weeks = computed(() => Number(this.program().program_duration_weeks));
  protected readonly entries = computed((): MenuEntry[] => {
    // With no assigned clients the first entry is left out and only Remove remains.
    const { length } = this.assignedClients();
    const attempt = async () => !!(await this.alert.confirm(QUESTION));
    return [
      ...(length ? [{ key: 'clients', label: `Assigned Clients: ${length}`, icon: 'people-outline' }] : []),
      { key: 'remove', label: 'Remove', icon: 'trash-outline', isDanger: true, attempt },
    ];
  });
}
