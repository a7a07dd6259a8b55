import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { DateTime } from '#core/ui/display/date-time.pipe';
import { formatDay } from '#core/format/day';
import { ClientNote } from '#core/models/clients/client-note';
import { injectManagedClient } from '#core/data/managed-client';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { rowsOf } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ClientNotesService } from '../data/client-notes.service';
import { ClientNoteComponent } from './client-note.dialog';
import { NoteBody } from './note-body.widget';

/** The dated notes about the managed client. A removed one stays, and can be restored, until the next visit. */
@Component({
  selector: 'app-clients-notes',
  imports: [Frame, IonButton, List, ListRow, NoteBody, Row],
  template: `
    <app-frame
      title="Notes"
      [subTitle]="managed.name()"
      [home]="managed.home"
      addLabel="New note"
      [isAddOff]="!notes().isInit"
      (add)="openNote()"
    >
      <app-list
        [load]="getNotes"
        [placeholders]="1"
        emptyText="No notes yet"
        emptyImage="assets/img/client_nutritions_empty.svg"
      >
        <app-list-row
          *appRow="let note of notes()"
          isQuiet
          [title]="dateOf(note)"
          [hasMenu]="!note.isDeleted"
          (menu)="onClickNote(note)"
        >
          @if (note.isDeleted) {
            <ion-button end fill="clear" (click)="onUndo(note)">Undo</ion-button>
          }
          <app-note-body [note]="note" />
        </app-list-row>
      </app-list>
    </app-frame>
  `,
})
export class ClientsNotesPage extends RouteEnterPage {
  private readonly dialogs = inject(DialogService);
  private readonly notesService = inject(ClientNotesService);
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();

  protected readonly managed = injectManagedClient();
  protected readonly notes = computed(() => this.managed.slices().notes);
  protected readonly getNotes = async () => {
    const stored = rowsOf(await this.notesService.getNotes(this.managed.id()));
    return [...stored, ...this.notes().items.filter(({ isDeleted }) => isDeleted)];
  };
  protected readonly dateOf = ({ created_date }: ClientNote) => formatDay(created_date, DateTime.FULL_DATE_PIPE);

  ngOnEnter(): void {
    for (const { id, isDeleted } of this.notes().items) if (isDeleted) this.notes().remove(id);
  }

  protected async onClickNote(note: ClientNote): Promise<void> {
    const action = await this.openMenu(this.dateOf(note), EDIT_OR_REMOVE);
    if (action === 'edit') this.openNote(note);
    if (action === 'remove') this.onDelete(note);
  }

  protected openNote(note?: ClientNote): void {
    void this.dialogs.open(ClientNoteComponent, { note, notes: this.notes(), clientId: this.managed.id() });
  }

  private onDelete(note: ClientNote): void {
    const notes = this.notes();
    void this.run({
      removes: true,
      send: () => this.notesService.deleteNote(note.id),
      done: 'Note has been removed successfully',
      refused: 'Unable to remove a note',
      then: () => notes.put({ ...note, isDeleted: true }),
    });
  }

  protected onUndo(note: ClientNote): void {
    const notes = this.notes();
    void this.run({
      send: () => this.notesService.undoNote(note.id, this.managed.id()),
      expect: 'success',
      done: null,
      refused: 'Unable to undo a note',
      then: () => notes.put({ ...note, isDeleted: false }),
    });
  }
}

export const ClientsNotesPageModule: Routes = [{ path: '', component: ClientsNotesPage }];
