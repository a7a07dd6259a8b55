import { Component, inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { content } from '#core/models/api-reply';
import { listState } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { WorkoutProgramDetailsModalComponent } from '../assignment/programs/program-editor.dialog';
import { SERVER_TEXT_OR_TRY_AGAIN } from '../data/plan-labels';
import { ProgramService } from '../data/program.service';

/** The business's programs. The page's add button calls `add()`. */
@Component({
  selector: 'app-workout-programs',
  imports: [List, ListRow, Row, Search],
  template: `
    <app-search class="sticky" [debounce]="500" [(text)]="programs.searchStr" />
    <app-list
      [load]="load"
      [query]="programs.searchStr"
      emptyText="No programs found"
      emptyImage="assets/img/client_workouts_empty.svg"
    >
      <app-list-row
        *appRow="let program of programs"
        icon="trophy-outline"
        isButton
        [title]="program.program_name"
        (open)="open(program)"
      />
    </app-list>
  `,
})
export class WorkoutProgramsComponent {
  private readonly dialogs = inject(DialogService);
  private readonly programService = inject(ProgramService);
  private readonly run = injectRun();
  protected readonly programs = listState<WorkoutProgram>({
    pageSize: 0,
    keyOf: ({ program_id }) => String(program_id),
  });

  protected readonly load = async () =>
    Object.values(dataOf(await this.programService.getList({ name_filter: this.programs.searchStr }))).map(
      (record) => new WorkoutProgram(record),
    );

  async add(): Promise<void> {
    if (await this.dialogs.open(WorkoutProgramDetailsModalComponent)) this.programs.markStale();
  }

  protected async open(program: WorkoutProgram): Promise<void> {
    const { program_id } = program;
    const [details, clients] = await Promise.all([
      this.run.load(() => this.programService.getDetails({ program_id }), content),
      this.run.load(() => this.programService.getAssignedClients(program_id)),
    ]);
    if (!details || !clients) return;
    const result = await this.dialogs.open(WorkoutProgramDetailsModalComponent, {
      program,
      details,
      clients: Object.values(clients),
    });
    if (result?.isDelete) {
      await this.run({
        removes: true,
        send: () => this.programService.deleteProgram(program),
        done: 'Program has been removed',
        ...SERVER_TEXT_OR_TRY_AGAIN,
      });
    }
    if (result) this.programs.markStale();
  }
}
