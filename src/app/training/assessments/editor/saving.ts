import { inject, WritableSignal } from '@angular/core';
import { injectClientChanges } from '#clients/data/client-changes';
import { ClientService } from '#core/data/client.service';
import { LoaderService } from '#core/feedback/loader.service';
import { html } from '#core/feedback/markup';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { Client } from '#core/models/clients/client';
import { Assessment } from '#core/models/training/assessment';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { DocumentRequestsService } from '#documents/data/document-requests.service';
import { PickedFile, uploadDeed } from '#documents/data/documents';
import { OwnUserService } from '#session/data/own-user.service';
import { AssessmentService } from '../assessment.service';

interface Draft {
  readonly assessment: WritableSignal<Assessment>;
  readonly client: WritableSignal<Client>;
  readonly filesForUpload: WritableSignal<readonly PickedFile[]>;
}

/**
 * Saves the assessment, a changed gender and the pending files, and resolves with whether all of it is stored. The draft
 * remembers each piece that is, so a second attempt sends no second assessment and no file twice.
 */
export function injectSaveAssessment({ assessment, client, filesForUpload }: Draft) {
  const assessmentService = inject(AssessmentService);
  const clientChanges = injectClientChanges();
  const clientService = inject(ClientService);
  const documents = inject(DocumentRequestsService);
  const loader = inject(LoaderService);
  const ownUser = inject(OwnUserService);
  const run = injectRun();
  const state = inject(StateService);
  const storage = inject(StorageService);
  const toast = inject(ToastService);

  /** After the assessment, so that a failure can say what is stored. */
  async function saveGender(): Promise<unknown> {
    const gender = assessment().clientGender;
    const { id: cid, email, gender: stored } = client();
    if (!gender || gender === stored) return true;
    const step = {
      done: null,
      busy: null,
      refused: (error: string) => html`The assessment is saved, but not the gender. ${error}`,
      lost: 'The assessment is saved, but the gender may not be',
    } as const;
    if (storage.isClientApp()) {
      const then = async () => {
        client.set(Object.assign(new Client(client()), { gender }));
        await ownUser.saved({ gender });
      };
      return run({ ...step, send: () => assessmentService.setClientGender(gender), then });
    }
    return run({
      ...step,
      send: () => clientService.save({ cid, gender, email }),
      then: async ({ new_client }) => {
        if (!new_client) return;
        client.set(new Client(new_client));
        clientChanges.show(client(), { gender });
        await clientService.updateInStorage(client());
      },
    });
  }

  const target = () => ({ action: Assessment.UPLOAD_FILE_ASSESSMENT, clientId: client().id, isShared: true });
  const deed = () => !assessment().id && (['assessment', client().id] as const);

  async function saveRecord(): Promise<boolean> {
    const { assessments, management } = state.clientsState;
    return !!(await run({
      once: deed(),
      send: () => assessmentService.save(assessment()),
      expect: 'success',
      done: null,
      busy: null,
      refused: 'Unable to save assessment',
      stale: [assessments, management.summary],
      then: ({ new_id }) => assessment.update((record) => record.with({ id: record.id || new_id })),
    }));
  }

  async function upload(file: PickedFile): Promise<unknown> {
    const refused = html`The assessment is saved, but ${file.filename} could not be uploaded`;
    const assessmentId = assessment().id;
    // The server may not return the new id.
    if (!assessmentId) return toast.danger(refused);
    return run({
      once: uploadDeed([file], target()),
      send: () => documents.uploadFile(file, { ...target(), assessmentId }),
      done: null,
      busy: null,
      refused,
      then: () => filesForUpload.update((files) => files.filter((other) => other !== file)),
    });
  }

  async function save(): Promise<boolean> {
    if (!(await saveRecord())) return false;
    const [isGenderSaved] = await Promise.all([saveGender(), ...filesForUpload().map(upload)]);
    return !!isGenderSaved && !filesForUpload().length;
  }

  // Asked before the busy layer goes up.
  return async (): Promise<boolean> =>
    (await run.mayRepeat(deed())) && (await run.mayRepeat(uploadDeed(filesForUpload(), target()))) && loader.hold(save);
}
