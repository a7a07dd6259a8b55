import { Component, inject, input } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { formatDate } from '#core/format/dates';
import { ClientNote } from '#core/models/clients/client-note';
import { injectDraft } from '#core/feedback/draft';
import { ListState } from '#core/state/list-state';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { TextAreaContentHeightDirective } from '#core/ui/form/text-area-content-height.directive';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ClientNotesService } from '../data/client-notes.service';

const formOf = (note?: ClientNote) => ({
  created_date: note?.created_date || formatDate(),
  note_body: note?.note_body ?? '',
});

/** Writes a note or changes one. */
@Component({
  selector: 'app-client-note-component',
  imports: [Card, DateControlComponent, Field, Frame, TextAreaContentHeightDirective, TextDirective],
  template: `
    @let form = draft.record();
    <app-frame [title]="note() ? 'Edit note' : 'New note'" action="Save" (confirm)="onSave()">
      <app-card>
        <app-field label="Date"><app-date-control controlId="note-date" [(model)]="form.created_date" /></app-field>
        <app-field label="Note" isRequired [isWrong]="marks.wrong().has('note_body')">
          <textarea
            rows="4"
            placeholder="Write your note here…"
            appTextAreaContentHeight
            [(text)]="form.note_body"
          ></textarea>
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
  protected readonly draft = injectDraft({
    first: () => formOf(this.note()),
    load: async () => formOf(await this.notes().renew(this.note())),
  });
  protected readonly marks = injectMarks<Partial<ClientNote>>([
    { field: 'note_body', isBroken: ({ note_body }) => !note_body, message: 'Please enter a note' },
  ]);

  protected async onSave(): Promise<void> {
    if (!this.marks.check(this.draft.record)) return;
    const id = this.note()?.id;
    await this.draft.save({
      once: !id && ['note', this.clientId()],
      send: (form) => this.notesService.saveNote({ id, ...form }, this.clientId()),
      expect: 'success',
      busy: 'isLoading',
      done: id ? 'Note updated' : 'Note added',
      refused: 'Unable to save note',
      stale: [this.notes()],
      next: () => this.dialog.close(),
    });
  }
}
