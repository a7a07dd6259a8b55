/*
 * Shows the managed client's assigned programs in two sub-tabs, active and archived. One request
 * loads both kinds, and the tab only changes the predicate that the list filters by. A row, its
 * menu button and its ring all open the same menu of actions. That menu and the assign dialog mark
 * the list stale when they give a truthy result.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogService } from '#core/feedback/dialog.service';
import { formatDay, toDay } from '#core/format/day';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { injectManagedClient } from '#core/data/managed-client';
import { listState, rowsOf } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ProgramService } from '#workouts/data/program.service';
import { injectAssignedProgramMenu } from '#workouts/widgets/assigned-program-menu';
import { ProgramRing } from './program-ring.widget';
import { ProgramsListComponent } from './programs-list.dialog';
import { TrainingTab } from './training-tab.widget';

/** The programs assigned to the managed client. */
@Component({
  selector: 'app-assigned-programs',
  imports: [Frame, IonButton, List, ListRow, ProgramRing, Row, TrainingTab],
  template: `
    @let isActive = activatedTab() === 'active';
    <app-training-tab [tabs]="TABS" [(active)]="activatedTab">
      <app-frame title="Assigned Programs" [hasHead]="false" addLabel="Assign program" (add)="openAssignProgramModal()">
        <app-list
          [load]="fetchPrograms"
          [show]="isInTab()"
          [groupBy]="keyOf"
          [groupTitle]="startOf"
          [placeholders]="2"
          [emptyText]="isActive ? 'No programs assigned.' : 'No programs archived'"
          emptyImage="assets/img/client_workouts_empty.svg"
        >
          <app-list-row
            *appRow="let program of programs"
            isButton
            hasMenu
            [title]="program.program_name"
            [lines]="[+(program.program_weeks_duration ?? 0) + ' week']"
            (open)="openEditModal(program)"
            (menu)="openEditModal(program)"
          >
            <app-program-ring end [program]="program" (click)="openEditModal(program)" />
          </app-list-row>
          @if (isActive) {
            <ion-button empty fill="clear" (click)="openAssignProgramModal()">Assign one now?</ion-button>
          }
        </app-list>
      </app-frame>
    </app-training-tab>
  `,
})
export class AssignedProgramsComponent {
  private readonly dialogs = inject(DialogService);
  private readonly managed = injectManagedClient();
  private readonly openMenu = injectAssignedProgramMenu();
  private readonly programService = inject(ProgramService);
  /**
   * The keys are the values of `activatedTab`. Both the template and `isInTab` compare with
   * 'active' and take any other key for the archive, so a third tab would need changes there too.
   */
  protected readonly TABS = [
    { key: 'active', title: 'Active' },
    { key: 'archived', title: 'Archived' },
  ];
  protected readonly activatedTab = signal('active');
  /**
   * Keyed by the assignment and not by the program: two assignments of one program would otherwise
   * share a key.
   */
  protected readonly programs = listState<WorkoutProgram>({ pageSize: 0, keyOf: (row) => String(row.assign_id ?? '') });
  /** Each assignment has a heading of its own, also when two start on one day. */
  protected readonly keyOf = ({ program_start_date, assign_id }: WorkoutProgram) =>
    `${toDay(program_start_date)} ${assign_id}`;
  /**
   * Takes the day back out of a key from `keyOf`. Of a day, a space and the id 17, only the part
   * before the first space is formatted, so the day has to stay first and free of spaces.
   */
  protected readonly startOf = (key: string) => formatDay(key.split(' ')[0], 'dd MMM, yyyy (EEEE)');
  /**
   * Gives a new function whenever the tab changes, so the `show` input of the list changes with
   * it.
   */
  protected readonly isInTab = computed(() => {
    const isActive = this.activatedTab() === 'active';
    // The negation makes a boolean of the flag, and a missing one counts as not archived: on the
    // active tab that compares true with true and shows the row, on the other true with false and
    // hides it.
    return ({ is_archived }: WorkoutProgram) => !is_archived === isActive;
  });

  protected readonly fetchPrograms = async () => {
    // The id is read at each load, so a reload asks for the client who is managed by then.
    const reply = await this.programService.getClientWorkoutPrograms({ get_params: { client_id: this.managed.id() } });
    return rowsOf(reply).map((record) => new WorkoutProgram(record));
  };

  protected async openEditModal(program: WorkoutProgram): Promise<void> {
    if (await this.openMenu(program, this.managed.client())) this.programs.markStale();
  }

  protected async openAssignProgramModal(): Promise<void> {
    // Waits for both dialogs in turn, since the list of programs closes with a result just when
    // the assign dialog on top of it gave one.
    if (await this.dialogs.open(ProgramsListComponent, { client: this.managed.client() })) this.programs.markStale();
  }
}
