import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { formatDate } from '#core/format/dates';
import { ClientNote } from '#core/models/clients/client-note';
import { ListState } from '#core/state/list-state';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextAreaContentHeightDirective } from '#core/ui/form/text-area-content-height.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ClientNotesService } from '../data/client-notes.service';

/** Writes a note or changes one. It edits a copy, and the list loads again once the server has accepted that. */
@Component({
  selector: 'app-client-note-component',
  imports: [Card, DateControlComponent, Field, Frame, TextAreaContentHeightDirective, TextDirective],
  template: `
    <app-frame [title]="note() ? 'Edit note' : 'New note'" action="Save" (confirm)="onSave()">
      <app-card>
        <app-field label="Date"><app-date-control controlId="note-date" [(model)]="date" /></app-field>
        <app-field label="Note" isRequired [isWrong]="marks.wrong().has('note_body')">
          <textarea rows="4" placeholder="Write your note here…" appTextAreaContentHeight [(text)]="body"></textarea>
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class ClientNoteComponent {
  readonly clientId = input.required<string>();
  readonly notes = input.required<ListState<ClientNote>>();
  /** Nothing for a new one. */
  readonly note = input<ClientNote>();
  readonly dialog = inject(DialogRef);

  private readonly notesService = inject(ClientNotesService);
  private readonly run = injectRun();

  protected readonly date = linkedSignal(() => this.note()?.created_date || formatDate());
  protected readonly body = linkedSignal(() => this.note()?.note_body ?? '');
  private readonly edited = computed(() => ({
    id: this.note()?.id,
    created_date: this.date(),
    note_body: this.body(),
  }));
  protected readonly marks = injectMarks<Partial<ClientNote>>([
    { field: 'note_body', isBroken: ({ note_body }) => !note_body, message: 'Please enter a note' },
  ]);

  protected async onSave(): Promise<void> {
    if (!this.marks.check(this.edited)) return;
    const note = this.edited();
    await this.run({
      once: !note.id && ['note', this.clientId()],
      send: () => this.notesService.saveNote(note, this.clientId()),
      expect: 'success',
      busy: 'isLoading',
      done: note.id ? 'Note updated' : 'Note added',
      refused: 'Unable to save note',
      stale: [this.notes()],
      next: () => this.dialog.close(),
    });
  }
}
