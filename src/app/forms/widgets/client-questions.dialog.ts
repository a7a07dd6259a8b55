import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { ClientFormsService } from '#core/data/client-forms.service';
import { injectBusinessName } from '../data/business-name';
import { FormAnswersService } from '../data/form-answers.service';
import { DEFAULT_ERROR_MESSAGE } from '#core/feedback/app-constants';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { CommunicationPreferences } from '#core/models/clients/client-notifications';
import { ClientForm } from '#core/models/forms/client-forms';
import { anything, ApiActionResult, ApiReply, judge } from '#core/remote/api-reply';
import { submittedAnswers } from '#core/rules/questions';
import { live } from '#core/state/live';
import { StateService } from '#core/state/state.service';
import { StorageKeys } from '#core/storage/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { Frame } from '#core/ui/layout/frame';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { CommunicationPreferencesGrid } from './communication-preferences.widget';
import { FormQuestions } from './form-questions.widget';
import { answerOf, injectFormCheck, openForm } from '../data/open-form';

/** A form that the business wants filled in before anything else. There is no way out but to save it. */
@Component({
  selector: 'app-client-questions',
  imports: [CommunicationPreferencesGrid, FormQuestions, Frame, RichHtml],
  template: `
    <app-frame [title]="'Client form ' + forceCompleteForm().name" [hasBack]="false" action="Save" (confirm)="onSave()">
      <app-form-questions [form]="form()" />
      @if (preferences(); as preferences) {
        <section class="card">
          <p [appRichHtml]="form().preferences?.label"></p>
          <app-communication-preferences [preferences]="preferences" [business]="businessName()" />
        </section>
      }
    </app-frame>
  `,
  styles: `
    p {
      margin: var(--space-4) var(--space-4) var(--space-2);
      font-weight: 500;
    }
  `,
})
export class ClientQuestionsComponent implements OnInit {
  readonly forceCompleteForm = input.required<ClientForm>();
  readonly dialog = inject<DialogRef<{ readonly dismissed: true }>>(DialogRef);

  private readonly clientFormsService = inject(ClientFormsService);
  private readonly formAnswersService = inject(FormAnswersService);
  private readonly isComplete = injectFormCheck('Please enter all fields');
  private readonly run = injectRun();
  private readonly storage = inject(StorageService);
  private readonly user = inject(StateService).globalState.user;

  protected readonly form = computed(() => openForm(this.forceCompleteForm().quests_builder_options));
  /** What the client has chosen before: the form itself only knows the preset of the business. */
  protected readonly preferences = signal<CommunicationPreferences | undefined>(undefined);
  protected readonly businessName = injectBusinessName();

  constructor() {
    this.dialog.guard(() => false);
  }

  async ngOnInit(): Promise<void> {
    if (!this.form().preferences?.preferences) return;
    // A refusal is no record: its grid would show every box clear, and be saved so.
    const answer = judge(await this.formAnswersService.getCommunicationPreferences(this.user.id), anything);
    if (answer.is === 'done') this.preferences.set(live({ ...answer.data }));
  }

  protected async onSave(): Promise<void> {
    if (!this.isComplete(this.form())) return;
    await this.run({
      once: ['form answer', `${this.user.id} ${this.forceCompleteForm().id}`],
      send: () => this.save(),
      done: 'Answers were successfully saved',
      refused: DEFAULT_ERROR_MESSAGE,
      then: () => {
        this.storage.setNativeStorage(StorageKeys.CLIENT_FORCE_QUESTIONS_FILLED_KEY, true);
        this.dialog.close({ dismissed: true });
      },
    });
  }

  /** The preferences first: sent again after a failure they change nothing, while answers would be there twice. */
  private async save(): Promise<ApiReply<ApiActionResult> | undefined> {
    const client_id = this.user.id;
    const preferences = this.preferences();
    if (preferences) {
      const reply = await this.formAnswersService.saveCommunicationPreferences({ ...preferences, client_id });
      if (judge(reply).is !== 'done') return reply;
    }
    const form = this.form();
    const answers = submittedAnswers(form.questions);
    return this.clientFormsService.addClientAnswer(answerOf(this.forceCompleteForm().id, client_id, form, answers));
  }
}
