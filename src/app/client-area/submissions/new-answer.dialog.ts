import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { ClientFormsService } from '#core/data/client-forms.service';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { DialogRef } from '#core/feedback/dialog.service';
import { isEdited } from '#core/feedback/draft';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { withoutTags } from '#core/format/plain-text';
import { CommunicationPreferences } from '#core/models/clients/client-notifications';
import { ClientForm, ClientFormAnswer } from '#core/models/forms/client-forms';
import { checkQuestions, submittedAnswers } from '#core/rules/questions';
import { ListState } from '#core/state/list-state';
import { live } from '#core/state/live';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectReveal } from '#core/ui/layout/reveal';
import { injectBusinessName } from '#forms/data/business-name';
import { FormAnswersService } from '#forms/data/form-answers.service';
import { answerOf, openForm } from '#forms/data/open-form';
import { CommunicationPreferencesGrid } from '#forms/widgets/communication-preferences.widget';
import { FormQuestions } from '#forms/widgets/form-questions.widget';

/** Fills in one of the business's forms for a client. */
@Component({
  selector: 'app-add-new-answer',
  imports: [Card, Choice, CommunicationPreferencesGrid, Field, FormQuestions, Frame],
  template: `
    <app-frame title="Fill in new client form submission" action="Save" (confirm)="onSaveAnswer()">
      <app-card>
        <app-field label="Form">
          <app-choice [options]="choices()" [chosen]="selectedFormId()" (chosenChange)="onSelectedFormChange($event)" />
        </app-field>
      </app-card>
      <app-form-questions [form]="form()">
        @if (form().preferences && preferences(); as preferences) {
          <app-card [heading]="preferencesTitle()">
            <app-communication-preferences [preferences]="preferences" [business]="businessName()" />
          </app-card>
        }
        @if (errorMessage()) {
          <p class="notify notify-danger" role="alert">{{ errorMessage() }}</p>
        }
      </app-form-questions>
    </app-frame>
  `,
})
export class AddNewAnswerComponent implements OnInit {
  readonly clientId = input.required<string>();
  /** Marked stale by a submission. */
  readonly answers = input.required<ListState<ClientFormAnswer>>();
  readonly dialog = inject(DialogRef);

  private readonly clientFormsService = inject(ClientFormsService);
  private readonly formAnswersService = inject(FormAnswersService);
  private readonly reveal = injectReveal();
  private readonly run = injectRun();

  private readonly forms = signal<readonly ClientForm[]>([]);
  protected readonly selectedFormId = signal('');
  private readonly selected = computed(() => this.forms().find(({ id }) => String(id) === this.selectedFormId()));
  protected readonly choices = computed(() => [{ id: '', name: 'Select form' }, ...optionsOf(this.forms())]);
  /** Made anew for each choice, so that no answer or signature passes from one form to another. */
  protected readonly form = computed(() => openForm(this.selected()?.quests_builder_options));
  protected readonly errorMessage = linkedSignal({ source: this.selected, computation: () => '' });
  protected readonly preferences = signal<CommunicationPreferences | undefined>(undefined);
  protected readonly preferencesTitle = computed(() => withoutTags(this.form().preferences?.label ?? ''));
  protected readonly businessName = injectBusinessName();

  constructor() {
    injectMayLeave(() => {
      const { questions, signatureBase64 } = this.form();
      const opened = openForm(this.selected()?.quests_builder_options);
      return !!signatureBase64 || isEdited(submittedAnswers(questions), submittedAnswers(opened.questions));
    });
  }

  async ngOnInit(): Promise<void> {
    this.forms.set((await this.run.load(() => this.clientFormsService.getTrainerFormsList())) ?? []);
  }

  protected async onSelectedFormChange(id: string): Promise<void> {
    this.selectedFormId.set(id);
    if (!this.form().preferences) return;
    const stored = await this.run.load(() => this.formAnswersService.getCommunicationPreferences(this.clientId()));
    if (stored) this.preferences.set(live({ ...stored }));
  }

  protected async onSaveAnswer(): Promise<void> {
    const [selected, form] = [this.selected(), this.form()];
    if (!selected) return this.errorMessage.set('Please select a form');
    const isAnswered = checkQuestions(form.questions);
    if (form.signature && !form.signatureBase64) return this.refuse('Digital signature is empty', '.notify-danger');
    if (!isAnswered) return this.refuse('Please enter all fields', '.has-error');

    this.errorMessage.set('');
    await this.run({
      once: ['form answer', `${this.clientId()} ${selected.id}`],
      send: () =>
        this.clientFormsService.addClientAnswer(
          answerOf(selected.id, this.clientId(), form, submittedAnswers(form.questions)),
        ),
      done: 'Form has been submitted',
      refused: DEFAULT_ERROR_MESSAGE,
      stale: [this.answers()],
      next: () => this.dialog.close(),
    });
  }

  private refuse(message: string, place: string): void {
    this.errorMessage.set(message);
    this.reveal(place);
  }
}
