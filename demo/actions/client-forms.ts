/*
 * Lists, records and deletes the forms that clients have filled in. Both names of an action lead
 * to the same function, but only the `ClientFormsAction` ones for listing and adding are open to
 * clients. A signature is stored as a file, and `answerOf` turns the kept reference into an
 * address when the answers are read.
 */
import { Client } from '#core/models/clients/client';
import { ClientFormsAction } from '#core/models/forms/client-forms';
import { ByClient, ByTrainer, Call, Refusal, Room, trainer, trainerOrClient } from '../engine/action';
import { storeFile } from '../engine/files';
import type { Db } from '../records/db';
import type { FormAnswerRecord } from '../records/forms';
import { formOptions } from '../rules/clients/forms';
import { text } from '../rules/texts';

/**
 * Newest first, by comparing the dates as text, so they need a format that sorts by time.
 */
const list = ({ db, body, address, clientFor }: ByTrainer | ByClient) =>
  db.form_answers
    .where({ client_id: clientFor(body.client_id ?? body.cid).id })
    .sort((a, b) => b.quests_submittion_date.localeCompare(a.quests_submittion_date))
    .map((answer) => answerOf(answer, address));

const add = ({ db, clock, body, clientFor }: ByTrainer | ByClient) => {
  const form = db.forms.get(body.form_id);
  if (!form) throw new Refusal('This form no longer exists');
  // The answer takes the form's name and definition as they are now, so it can still be shown with
  // its own questions after the form is edited or removed. The client is resolved before the
  // signature, so a refused client leaves no stored file behind. An empty date becomes the current
  // time.
  db.form_answers.add({
    form_id: form.id,
    client_id: clientFor(body.client_id).id,
    name: form.name,
    definition: form.definition,
    quests_builder_answer: text(body.quests_builder_answer),
    digital_signature: storeSignature(db, text(body.digital_signature)),
    quests_submittion_date: text(body.submittion_date) || clock.time(),
  });
};

const remove = ({ db, body }: ByTrainer) => {
  const answer = db.form_answers.get(body.delete_id);
  if (!answer) throw new Refusal('This answer no longer exists');
  db.form_answers.remove({ id: answer.id });
};

/** What clients have filled in. The second name of each action is an older one. */
export const clientForms: Room = {
  get: {
    [ClientFormsAction.CLIENT_ANSWERS]: trainerOrClient('CLIENTS', list),
    [Client.ANSWERS_QUESTIONS]: trainer('CLIENTS', list),
  },
  set: {
    [ClientFormsAction.ADD_CLIENT_ANSWER]: trainerOrClient('CLIENTS', add),
    [Client.ANSWERS_QUESTIONS]: trainer('CLIENTS', add),
  },
  delete: {
    [ClientFormsAction.CLIENT_ANSWER]: trainer('CLIENTS', remove),
    [Client.ANSWERS_QUESTIONS]: trainer('CLIENTS', remove),
  },
};

/**
 * An unsigned answer keeps its empty text, and `address` is called only for a stored file.
 */
function answerOf(answer: FormAnswerRecord, address: Call['address']) {
  const { id, name, definition, quests_builder_answer, digital_signature, quests_submittion_date } = answer;
  return {
    ...{ id, name, quests_builder_answer, quests_submittion_date },
    form_content: formOptions(definition),
    digital_signature: digital_signature && address(digital_signature),
  };
}

/** The picture comes as a data URL, percent-encoded. */
function storeSignature(db: Db, sent: string): string {
  // Decoding comes first because percent-encoding hides the '+', '/' and '=' of base64. If the
  // text is not a PNG data URL, the match is null, `?? []` leaves no picture and the answer is
  // saved unsigned.
  const [, picture] = /^data:image\/png;base64,(.+)$/.exec(decodeURIComponent(sent)) ?? [];
  return picture ? storeFile(db, 'signature.png', new Uint8Array(Buffer.from(picture, 'base64'))) : '';
}
