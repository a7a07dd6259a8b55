/*
 * Reads and writes two separate kinds of record about a client: communication preferences and form
 * answers. Each method is a thin call to a helper of the base class, with a request name taken
 * from the client model. Replies are passed on as they come, so judging them is left to the
 * caller.
 */
import { Service } from '@angular/core';
import { AnswerDraft } from '#core/data/client-forms.service';
import { Client } from '#core/models/clients/client';
import { CommunicationPreferences } from '#core/models/clients/client-notifications';
import { ClientFormAnswer } from '#core/models/forms/client-forms';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';

/** What a client has answered in the business's forms and in the grid of communication preferences. */
@Service()
export class FormAnswersService extends ApiService {
  getCommunicationPreferences = (client_id: string) =>
    this.hapiGet<CommunicationPreferences>(Client.GET_COMMUNICATION_PREFERENCES_REQUEST, { client_id });
  /**
   * The client's id travels in the same object as the flags, so the caller has to merge it in
   * before the call.
   */
  saveCommunicationPreferences = (preferences: CommunicationPreferences & { readonly client_id: string }) =>
    this.hapiSet<ApiActionResult>(Client.SET_COMMUNICATION_PREFERENCES_REQUEST, preferences);

  // No screen uses what follows.

  getAswersQuestions = (cid: string) => this.hapiGet<readonly ClientFormAnswer[]>(Client.ANSWERS_QUESTIONS, { cid });
  setAswersQuestions = (answers: AnswerDraft) => this.hapiSet<ApiActionResult>(Client.ANSWERS_QUESTIONS, answers);
  deleteAswersQuestions = (id: string) => this.hapiDelete(Client.ANSWERS_QUESTIONS, id);
}
