/*
 * Lists the clients assigned to one program and lets each assignment be archived. Rows passed in
 * by the opener fill the list first, and the load function then fetches the current ones. A tap on
 * a row leads through a menu and a confirmation to the archive request, after which the list is
 * marked stale so that it can show the new state.
 */
import { Component, inject, input, OnInit } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { WorkoutProgram } from '#core/models/training/workout-program';
import { listState } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { ListRow } from '#core/ui/display/list-row';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Frame } from '#core/ui/layout/frame';
import { injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { SERVER_TEXT_OR_TRY_AGAIN } from '../../data/plan-labels';
import { ProgramClient, ProgramService } from '../../data/program.service';

/** The clients who hold a program. */
@Component({
  selector: 'app-workout-program-assigned-clients-modal',
  imports: [Frame, List, ListRow, RichHtml, Row],
  template: `
    <app-frame title="Assigned clients" [subTitle]="program().program_name">
      <app-list [load]="load" emptyText="No clients found">
        <app-list-row
          *appRow="let client of clients"
          isButton
          endIcon="ellipsis-vertical-outline"
          [title]="client.name"
          (open)="openActions(client)"
        >
          <span start class="avatar" aria-hidden="true" [appRichHtml]="client.client_avatar"></span>
        </app-list-row>
      </app-list>
    </app-frame>
  `,
  styles: `
    .avatar {
      display: grid;
      flex: none;
      place-items: center;
      width: 40px;
      height: 40px;
      overflow: hidden;
      background: var(--gray-background);
      border-radius: 50%;
    }
  `,
})
export class WorkoutProgramAssignedClientsModalComponent implements OnInit {
  readonly program = input.required<WorkoutProgram>();
  /** Shown until the list has loaded anew. */
  readonly assignedClients = input<readonly ProgramClient[]>([]);

  private readonly alert = inject(AlertService);
  private readonly openMenu = injectMenu();
  private readonly programService = inject(ProgramService);
  private readonly run = injectRun();
  /**
   * Rows are keyed by assignment, not by client; the id is turned into a string for the key.
   */
  protected readonly clients = listState<ProgramClient>({ pageSize: 0, keyOf: ({ assign_id }) => String(assign_id) });
  /**
   * The reply holds the clients as the values of an object, while the list wants an array.
   */
  protected readonly load = async () =>
    Object.values(dataOf(await this.programService.getAssignedClients(this.program().program_id)));

  /**
   * The input has no value yet while the fields are initialised, so the first rows are set here.
   */
  ngOnInit(): void {
    this.clients.items = this.assignedClients();
  }

  protected async openActions({ name, client_name, assign_id }: ProgramClient): Promise<void> {
    const message = html`Are you sure you want to archive this program assignment for ${client_name}?`;
    // Handed to the menu entry, so the question belongs to choosing Archive. The double negation
    // reduces the answer to true or false.
    const attempt = async () => !!(await this.alert.confirm({ message, no: 'Close', isLocked: true }));
    // A menu closed without a choice gives nothing, and no request is sent.
    if (!(await this.openMenu(name, [{ key: 'archive', label: 'Archive', icon: 'checkmark-outline', attempt }])))
      return;
    await this.run({
      send: () => this.programService.setProgramArchive(assign_id),
      done: 'Program has been archived',
      ...SERVER_TEXT_OR_TRY_AGAIN,
    });
    // Has to follow the awaited request: marked earlier, the list could fetch the assignment
    // before it is archived.
    this.clients.markStale();
  }
}
