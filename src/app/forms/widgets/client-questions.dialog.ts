/*
 * Makes the logged-in client fill in one form, with the preferences grid where the form asks for
 * it. The answers live in the opened form object, the preferences in a draft that is loaded from
 * the server. Saving checks the answers first and then lets the draft send preferences and answers
 * in turn. Both ways out, a successful save and a form found to be filled in already, go through
 * `leave`.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ClientFormsService } from '#core/data/client-forms.service';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { DialogRef } from '#core/feedback/dialog.service';
import { ToastService } from '#core/feedback/toast.service';
import { CommunicationPreferences } from '#core/models/clients/client-notifications';
import { ClientForm } from '#core/models/forms/client-forms';
import { injectDraft } from '#core/feedback/draft';
import { ApiActionResult, ApiReply, judge, Refused } from '#core/models/api-reply';
import { submittedAnswers } from '#core/rules/questions';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { StorageKeys } from '#core/base/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { injectBusinessName } from '../data/business-name';
import { FormAnswersService } from '../data/form-answers.service';
import { answerOf, injectFormCheck, openForm } from '../data/open-form';
import { CommunicationPreferencesGrid, preferencesForm } from './communication-preferences.widget';
import { FormQuestions } from './form-questions.widget';

const FILLED_IN = 'This form has been filled in already';

/** A form that the business wants filled in before anything else. There is no way out but to save it. */
@Component({
  selector: 'app-client-questions',
  imports: [CommunicationPreferencesGrid, FormQuestions, Frame, Loaded, RichHtml],
  template: `
    <app-frame
      [title]="'Client form ' + forceCompleteForm().name"
      [hasBack]="false"
      action="Save"
      [slice]="draft.slice"
      (confirm)="onSave()"
    >
      <app-loaded [slice]="draft.slice" [load]="draft.load" [canPull]="false">
        <ng-template>
          <app-form-questions [form]="form()" />
          @if (asksPreferences()) {
            <section class="card">
              <p [appRichHtml]="form().preferences?.label"></p>
              <app-communication-preferences [preferences]="draft.record()" [business]="businessName()" />
            </section>
          }
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
  styles: `
    p {
      margin: var(--space-4) var(--space-4) var(--space-2);
      font-weight: 500;
    }
  `,
})
export class ClientQuestionsComponent {
  readonly forceCompleteForm = input.required<ClientForm>();
  /** Asks whether the business still waits for the form. */
  readonly isPending = input.required<() => Promise<boolean>>();
  readonly dialog = inject(DialogRef);

  private readonly clientFormsService = inject(ClientFormsService);
  private readonly formAnswersService = inject(FormAnswersService);
  private readonly isComplete = injectFormCheck('Please enter all fields');
  private readonly storage = inject(StorageService);
  private readonly toast = inject(ToastService);
  private readonly user = inject(StateService).globalState.user;

  /**
   * Computed once per input, so the widget, the check and the save share one object with the
   * answers in it. A new `forceCompleteForm` would open a fresh form and drop what was typed.
   */
  protected readonly form = computed(() => openForm(this.forceCompleteForm().quests_builder_options));
  /**
   * A block that has a label but no `preferences` does not count: the grid is not shown, and
   * nothing is loaded or saved for it.
   */
  protected readonly asksPreferences = computed(() => !!this.form().preferences?.preferences);
  /** What the client has chosen before: the form itself only knows the preset of the business. */
  protected readonly draft = injectDraft({ load: () => this.load() });
  protected readonly businessName = injectBusinessName();

  constructor() {
    // The condition holds for the whole life of the dialog. `leave` ends it by calling `close`
    // itself.
    this.dialog.lock(() => true);
  }

  protected async onSave(): Promise<void> {
    // Stops before anything is sent. The check covers questions and signature; preferences need no
    // answer, as an unticked box is a valid choice.
    if (!this.isComplete(this.form())) return;
    await this.draft.save({
      send: (preferences) => this.save(preferences),
      done: null,
      refused: DEFAULT_ERROR_MESSAGE,
      lost: DEFAULT_ERROR_MESSAGE,
      // Runs the same exit as a form that was already filled in, with a different text.
      then: () => this.leave('Answers were successfully saved'),
    });
  }

  /** It loads again before it is saved, and after a lost answer: the form may have been stored, here or elsewhere. */
  private async load(): Promise<CommunicationPreferences> {
    // The first pair of brackets reads the input, the second calls the function it holds. While
    // `isInit` is false the question is skipped and loading goes straight on.
    if (this.draft.slice.isInit && !(await this.isPending()())) {
      this.leave(FILLED_IN);
      // Ends the load here. Without it the method would go on to fetch preferences for a dialog
      // that has just been closed.
      throw new Refused(FILLED_IN);
    }
    // The draft needs a record even when the form has no grid, so an empty one is given without a
    // request.
    if (!this.asksPreferences()) return {};
    return preferencesForm(dataOf(await this.formAnswersService.getCommunicationPreferences(this.user.id)));
  }

  private leave(text: string): void {
    this.toast.info(text);
    // Set on both exits, so the device also remembers a form that turned out to be filled in
    // elsewhere.
    this.storage.setNativeStorage(StorageKeys.CLIENT_FORCE_QUESTIONS_FILLED_KEY, true);
    this.dialog.close();
  }

  /** The preferences first: sent again after a failure they change nothing, while answers would be there twice. */
  private async save(preferences: CommunicationPreferences): Promise<ApiReply<ApiActionResult> | undefined> {
    const client_id = this.user.id;
    if (this.asksPreferences()) {
      // `client_id` comes last, so it wins over a field of that name in the loaded record.
      const reply = await this.formAnswersService.saveCommunicationPreferences({ ...preferences, client_id });
      // Anything but a success is returned as the result of the whole save, and the answers are
      // not sent. The client can then try again with the form still open.
      if (judge(reply).is !== 'done') return reply;
    }
    const form = this.form();
    const answers = submittedAnswers(form.questions);
    // When the preferences went through, this reply alone decides the outcome. The signature is
    // taken from the form, the answers from the list prepared above.
    return this.clientFormsService.addClientAnswer(answerOf(this.forceCompleteForm().id, client_id, form, answers));
  }
}
