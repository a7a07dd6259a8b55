/*
 * Reads, saves, deletes and restores a client's notes through the helpers inherited from
 * ApiService. Saving and deleting go to the same endpoint, so the helper used makes the
 * difference.
 */
import { Service } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { ClientNote } from '#core/models/clients/client-note';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

/** The notes that trainers keep about a client. */
@Service()
export class ClientNotesService extends ApiService {
  getNotes = (client_id: string) => this.hapiGet<readonly ClientNote[]>(Client.GET_NOTES_REQUEST, { client_id });
  /**
   * Covers new and existing notes. Spreading an empty or undefined id adds no key, so note_id is
   * sent only for a note that has an id.
   */
  saveNote = ({ id, created_date, note_body }: Partial<ClientNote>, client_id: string) =>
    this.hapiSet<ApiActionResult>(Client.NOTE_REQUEST, {
      client_id,
      created_date,
      note_body,
      ...(id && { note_id: id }),
    });
  deleteNote = (id: string) => this.hapiDelete(Client.NOTE_REQUEST, id);
  undoNote = (note_id: string, client_id: string) =>
    this.hapiSet<ApiActionResult>(Client.UNDO_NOTE_REQUEST, { note_id, client_id });
}
