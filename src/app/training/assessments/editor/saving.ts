import { inject, Signal, WritableSignal } from '@angular/core';
import { ClientService } from '#core/data/client.service';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun, MAY_BE_DONE } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { Assessment } from '#core/models/training/assessment';
import { Draft } from '#core/feedback/draft';
import { ApiReply, judge, Refused } from '#core/models/api-reply';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { DocumentRequestsService } from '#documents/data/document-requests.service';
import { PickedFile, uploadDeed } from '#documents/data/documents';
import { OwnUserService } from '#session/data/own-user.service';
import { AssessmentService } from '../assessment.service';
import { AssessmentForm, assessmentOf } from './assessment-form';

interface Editor {
  readonly draft: Draft<AssessmentForm>;
  /** Empty until a new assessment is stored, so that a second attempt makes no second one. */
  readonly id: WritableSignal<string>;
  /** As the server has it. */
  readonly client: Signal<Client>;
  readonly filesForUpload: WritableSignal<readonly PickedFile[]>;
}

/** A part of the save, whose failure the whole tells. */
const PART = { done: null, busy: null, refused: null, lost: null } as const;

/** Saves the assessment, then a changed gender and the pending files. What of these fails is told, and sent again next time. */
export function injectSaveAssessment({ draft, id, client, filesForUpload }: Editor) {
  const assessmentService = inject(AssessmentService);
  const clientService = inject(ClientService);
  const documents = inject(DocumentRequestsService);
  const loader = inject(LoaderService);
  const ownUser = inject(OwnUserService);
  const run = injectRun();
  const state = inject(StateService);
  const storage = inject(StorageService);

  const target = () => ({ action: Assessment.UPLOAD_FILE_ASSESSMENT, clientId: client().id, isShared: true });
  const deed = () => !id() && (['assessment', client().id] as const);

  /** After the assessment, so that a failure can say what is stored. */
  async function saveGender(gender: string | undefined): Promise<string | undefined> {
    const { id: cid, email, gender: stored } = client();
    if (!gender || gender === stored) return undefined;
    const outcome = storage.isClientApp()
      ? await run.outcome({
          ...PART,
          send: () => assessmentService.setClientGender(gender),
          then: () => ownUser.saved({ gender }),
        })
      : await run.outcome({
          ...PART,
          send: () => clientService.save({ cid, gender, email }),
          then: ({ new_client }) => new_client && clientService.updateInStorage(new Client(new_client)),
        });
    if (outcome.is === 'lost') return 'The assessment is saved, but the gender may not be';
    return outcome.is === 'refused' ? `The assessment is saved, but not the gender. ${outcome.error}` : undefined;
  }

  async function upload(file: PickedFile): Promise<string | undefined> {
    const failed = `The assessment is saved, but ${file.filename} could not be uploaded`;
    const assessmentId = id();
    // The server may not return the new id.
    if (!assessmentId) return failed;
    const outcome = await run.outcome({
      ...PART,
      once: uploadDeed([file], target()),
      send: () => documents.uploadFile(file, { ...target(), assessmentId }),
      then: () => filesForUpload.update((files) => files.filter((other) => other !== file)),
    });
    if (outcome.is === 'done') return undefined;
    return outcome.is === 'lost' ? MAY_BE_DONE : failed;
  }

  async function send(form: AssessmentForm): Promise<ApiReply | undefined> {
    const { assessments, management } = state.clientsState;
    const verdict = judge(await assessmentService.save(assessmentOf(form).with({ id: id() })), 'success');
    if (verdict.is === 'ended') return undefined;
    if (verdict.is === 'refused') throw new Refused('Unable to save assessment');
    id.update((known) => known || verdict.data.new_id || '');
    assessments.markStale();
    management.summary.markStale();
    const failures = await Promise.all([saveGender(form.clientGender), ...filesForUpload().map(upload)]);
    const [failure] = failures.filter((text) => text !== undefined);
    if (failure) throw new Refused(failure);
    return { result: true };
  }

  /** Resolves with whether all of it is stored. */
  return async (done: string, next: () => void): Promise<boolean> => {
    // Asked before the busy layer goes up.
    if (!(await run.mayRepeat(deed())) || !(await run.mayRepeat(uploadDeed(filesForUpload(), target())))) return false;
    return !!(await loader.hold(() => draft.save({ once: deed(), send, done, next })));
  };
}
