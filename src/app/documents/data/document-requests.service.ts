/*
 * Talks to the server about documents: it lists, saves, deletes and uploads them. Apart from the
 * upload, the requests go to `SharedDocument.API_REQUEST`. An upload goes to the action in its
 * `UploadTarget`, and that action also decides which form field carries the file.
 */
import { Service } from '@angular/core';
import { uploadName } from '#core/data/file-names';
import { SharedDocument } from '#core/models/clients/shared-document';
import { VaccineVerificationAction } from '#core/models/clients/vaccine-verification';
import { ApiActionResult, ApiReply } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { PickedFile, UploadTarget } from './documents';

/** These uploads take the file as `attached_file`, all others as `files`. */
const ATTACHING: readonly string[] = [VaccineVerificationAction.UPLOAD_FILE, 'upload_file'];

/** The business's documents, and the upload of any document. `save` and `delete` take proofs and attachments too. */
@Service()
export class DocumentRequestsService extends ApiService {
  getAll = () => this.hapiGet<readonly object[]>(SharedDocument.API_REQUEST);
  /**
   * `rotate` goes out as false unless `mode` is the rotate action, so a rename or a change of
   * sharing carries no angle.
   */
  save = (file: SharedDocument, mode?: string) =>
    this.hapiSet<ApiActionResult>(SharedDocument.API_REQUEST, {
      file_id: file.id,
      public_filename: file.public_filename,
      is_shared: file.is_shared,
      rotate: mode === SharedDocument.ROTATE_ACTION && file.rotate,
    });
  delete = (id: string) => this.hapiDelete(SharedDocument.API_REQUEST, id);

  uploadFile(file: PickedFile, target: UploadTarget): Promise<ApiReply | undefined> {
    const { action, clientId, assessmentId, isShared } = target;
    // Unset values are left out of the form instead of being sent empty. `isShared: true` becomes
    // `is_shared: '1'`, while false adds no field.
    const form = {
      ...(clientId && { client_id: clientId }),
      ...(assessmentId && { assessment_id: assessmentId }),
      ...(isShared && { is_shared: '1' }),
      [ATTACHING.includes(action) ? 'attached_file' : 'files']: file.content,
    };
    return this.upload(action, form, uploadName(file.filename, file.extention));
  }
}
