import { Service } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { ApiActionResult } from '#core/remote/api-reply';
import { ApiService } from '#core/remote/api.service';

export interface ClientNote {
  readonly id: string;
  readonly created_date: string;
  /** HTML. */
  readonly note_body: string;
}

/** The notes that trainers keep about a client. */
@Service()
export class ClientNotesService extends ApiService {
  getNotes = (client_id: string) => this.hapiGet<readonly ClientNote[]>(Client.GET_NOTES_REQUEST, { client_id });
  saveNote = ({ id, note_body }: Partial<ClientNote>, client_id: string) =>
    this.hapiSet<ApiActionResult & { readonly new_note?: ClientNote }>(Client.NOTE_REQUEST, {
      client_id,
      note_body,
      ...(id && { note_id: id }),
    });
  deleteNote = (id: string) => this.hapiDelete(Client.NOTE_REQUEST, id);
  undoNote = (note_id: string, client_id: string) =>
    this.hapiSet<ApiActionResult>(Client.UNDO_NOTE_REQUEST, { note_id, client_id });
}
