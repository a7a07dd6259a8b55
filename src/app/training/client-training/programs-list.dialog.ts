/*
 * Lists the programs that match the search text and, on a choice, opens the assign dialog for the
 * given client. The search text lives in `programs`: the search field writes it, the list takes it
 * as its query and `fetchPrograms` sends it as the filter. A truthy result of the assign dialog
 * closes this one with the same result, so the opener learns of it; otherwise the list stays open
 * for another choice.
 */
import { Component, inject, input } from '@angular/core';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { listState, LoadPage } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { ProgramService } from '#workouts/data/program.service';
import { AssignNewProgramModalComponent } from '#workouts/widgets/assign-program.dialog';

/** Chooses a program and starts it for one client. */
@Component({
  selector: 'app-programs-list',
  imports: [Frame, List, ListRow, Row, Search],
  template: `
    <app-frame title="Choose Program to Assign">
      <app-search below [debounce]="500" [(text)]="programs.searchStr" />
      <app-list
        [load]="fetchPrograms"
        [query]="programs.searchStr"
        emptyText="No programs found"
        emptyImage="assets/img/client_workouts_empty.svg"
      >
        <app-list-row
          *appRow="let program of programs"
          isButton
          [title]="program.program_name"
          (open)="onOpenAssignModal(program)"
        />
      </app-list>
    </app-frame>
  `,
})
export class ProgramsListComponent {
  readonly client = input.required<Pick<Client, 'id'>>();
  /**
   * A result, when there is one, can only be `isUpdate: true`, so openers need to test no more
   * than whether they got one.
   */
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly programService = inject(ProgramService);
  protected readonly programs = listState<WorkoutProgram>({ pageSize: 0, keyOf: (row) => String(row.program_id) });

  protected readonly fetchPrograms: LoadPage<WorkoutProgram> = async ({ isForced }) => {
    // Has to come before the request, which reads the same text: a forced load then fetches the
    // unfiltered list.
    if (isForced) this.programs.searchStr = '';
    const records = dataOf(await this.programService.getList({ name_filter: this.programs.searchStr }));
    // Takes the records from an array as well as from an object, whose keys are dropped.
    return Object.values(records).map((record) => new WorkoutProgram(record));
  };

  protected async onOpenAssignModal(program: WorkoutProgram): Promise<void> {
    const result = await this.dialogs.open(AssignNewProgramModalComponent, { program, clientId: this.client().id });
    if (result) this.dialog.close(result);
  }
}
