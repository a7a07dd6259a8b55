/*
 * Lists, adds, changes and removes files that belong to a client or to the whole business. They
 * share one documents table and are told apart by kind. Lists and uploads fix the kind and the
 * owner here, so the request can't choose the kind. Changes and removals get just a file id, so
 * documentFor decides from the stored row whether the caller may touch it.
 */
import { Client } from '#core/models/clients/client';
import { SharedDocument } from '#core/models/clients/shared-document';
import { VaccineVerificationAction } from '#core/models/clients/vaccine-verification';
import {
  ByClient,
  ByTrainer,
  client,
  done,
  NO_PERMISSION,
  Refusal,
  Room,
  trainer,
  trainerOrClient,
} from '../engine/action';
import type { DocumentRecord } from '../records/files';
import { addDocument, changeDocument, documentAnswer, removeDocument } from '../rules/clients/documents';
import { flag } from '../rules/texts';

type Caller = ByTrainer | ByClient;

/** Clients' files and shared documents have actions of their own, with the same answers. */
const change = trainerOrClient(['CLIENTS', 'SETTINGS'], (call) =>
  changeDocument(documentFor(call, call.body.file_id), call.body),
);
const remove = trainerOrClient(['CLIENTS', 'SETTINGS'], (call) => {
  const document = documentFor(call, call.body.delete_id);
  // documentFor lets clients reach their assessment files, so this extra test is what allows them
  // to change such a file but not to remove it.
  if (call.isClient && document.kind === 'assessment') throw new Refusal(NO_PERMISSION);
  removeDocument(call, document);
});

/**
 * Client ids from a request pass through clientFor before they are used. MY_FILES uses the
 * caller's own id and asks for is_shared: 1, a condition that the trainer's lists leave out.
 */
export const documents: Room = {
  get: {
    [Client.FILES_REQUEST]: trainer('CLIENTS', (call) =>
      list(call, { kind: 'client', client_id: call.clientFor(call.body.cid).id }),
    ),
    [SharedDocument.API_REQUEST]: trainer('SETTINGS', (call) => list(call, { kind: 'business' })),
    [Client.MY_FILES]: client((call) => ({
      shared_individually: (['client', 'assessment'] as const).flatMap((kind) =>
        list(call, { kind, client_id: call.user.id, is_shared: 1 }),
      ),
      shared_globally: list(call, { kind: 'business', is_shared: 1 }),
    })),
    [VaccineVerificationAction.GET_FILES]: trainerOrClient('CLIENTS', (call) =>
      list(call, { kind: 'vaccine', client_id: call.clientFor(call.body.client_id).id }),
    ),
    waivers_questionnaires_files: trainerOrClient('CLIENTS', (call) =>
      list(call, { kind: 'form', client_id: call.clientFor(call.body.cid).id }),
    ),
  },

  set: {
    [Client.FILES_REQUEST]: change,
    [SharedDocument.API_REQUEST]: change,
    [VaccineVerificationAction.CLIENT_VERIFIED]: done(
      trainerOrClient('CLIENTS', ({ body, clientFor }) => {
        // Setting the field on the row that clientFor returns is the whole update; no save call
        // follows.
        clientFor(body.client_id).vaccine_verified = flag(body.vaccine_verified);
      }),
    ),
  },

  delete: {
    [Client.FILES_REQUEST]: remove,
    [SharedDocument.API_REQUEST]: remove,
  },

  upload: {
    [Client.FILES_REQUEST]: trainer('CLIENTS', (call) =>
      addDocument(call, call.body.files, { kind: 'client', client_id: call.clientFor(call.body.client_id).id }),
    ),
    [SharedDocument.API_REQUEST]: trainer('SETTINGS', (call) =>
      addDocument(call, call.body.files, { kind: 'business' }),
    ),
    [VaccineVerificationAction.UPLOAD_FILE]: trainerOrClient('CLIENTS', (call) =>
      addDocument(call, call.body.attached_file, {
        kind: 'vaccine',
        client_id: call.clientFor(call.body.client_id).id,
      }),
    ),
    waivers_questionnaires_files: trainer('CLIENTS', (call) =>
      addDocument(call, call.body.files, { kind: 'form', client_id: call.clientFor(call.body.client_id).id }),
    ),
  },
};

/**
 * The conditions in match narrow the list together, so a condition left out, such as is_shared,
 * means that both values are listed.
 */
const list = (call: Caller, match: Partial<DocumentRecord>) =>
  call.db.documents.where(match).map((document) => documentAnswer(call, document));

/** A client may touch its vaccine proofs and the files of its assessments. */
function documentFor({ db, user, isClient, may, clientFor }: Caller, id: unknown): DocumentRecord {
  const document = db.documents.get(id);
  if (!document) throw new Refusal('This file no longer exists');
  if (!isClient) {
    // The right follows from the stored kind and not from the request name, because both names
    // lead to the same handlers.
    if (!may(document.kind === 'business' ? 'SETTINGS' : 'CLIENTS')) throw new Refusal(NO_PERMISSION);
    // The result isn't used: the call is here so that clientFor can stop a trainer who may not
    // work with this client. Files without a client skip it.
    if (document.client_id) clientFor(document.client_id);
    return document;
  }
  // Owner and kind must both fit. A client's own files of kind client or form are therefore
  // refused here, although the client can list form files and shared client files.
  const isOpen = document.kind === 'vaccine' || document.kind === 'assessment';
  if (document.client_id !== user.id || !isOpen) throw new Refusal(NO_PERMISSION);
  return document;
}
