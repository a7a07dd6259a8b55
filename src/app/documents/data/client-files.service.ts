import { Service } from '@angular/core';
import { Client } from '#core/models/clients/client';
import { SharedDocument } from '#core/models/clients/shared-document';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { toDocuments } from './documents';

export interface MyFiles {
  readonly shared_globally: readonly SharedDocument[];
  readonly shared_individually: readonly SharedDocument[];
}

/** The files of a client. */
@Service()
export class ClientFilesService extends ApiService {
  getClientFiles = (cid: string) => this.hapiGet<readonly object[]>(Client.FILES_REQUEST, { cid });
  saveClientFile = (client_id: string, file: SharedDocument, action?: string) =>
    this.hapiSet<ApiActionResult>(Client.FILES_REQUEST, {
      client_id,
      file_id: file.id,
      public_filename: file.public_filename,
      is_shared: file.is_shared,
      rotate: action === SharedDocument.ROTATE_ACTION && file.rotate,
    });
  deleteClientFile = (id: string) => this.hapiDelete(Client.FILES_REQUEST, id);
  getMyFiles = () =>
    this.hapiRead(Client.MY_FILES, {}, (files: Partial<Record<keyof MyFiles, readonly object[]>>): MyFiles => {
      return {
        shared_globally: toDocuments(files.shared_globally),
        shared_individually: toDocuments(files.shared_individually),
      };
    });
  getQuestionnairesFiles = (cid: string) => this.hapiGet<readonly object[]>('waivers_questionnaires_files', { cid });
}
