import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { ClientFormsService } from '#core/data/client-forms.service';
import { AlertService } from '#core/feedback/alert.service';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { withExchanged } from '#core/base/records-by-id';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { isTrue, toBit } from '#core/format/checks';
import { withoutTags } from '#core/format/plain-text';
import { ClientForm } from '#core/models/forms/client-forms';
import { FormQuestionType } from '#core/models/forms/form-question';
import { changedFields, injectDraft } from '#core/feedback/draft';
import { parseQuestsBuilderOptions } from '#core/rules/questions';
import { ListState } from '#core/state/list-state';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { ItemComponent } from '#core/ui/form/item';
import { QuestionComponent } from '#core/ui/form/question';
import { injectMarks } from '#core/ui/form/rules';
import { Signature } from '#core/ui/form/signature';
import { Switch } from '#core/ui/form/switch';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { injectMenu } from '#core/ui/layout/menu';
import { Order } from '#core/ui/lists/order.directive';
import { rowsFor } from '#core/ui/settings/rows';
import { SettingRows } from '#core/ui/settings/setting-rows';
import { FormSetupModalComponent } from './question-editor.dialog';
import { addQuestion, PALETTE, QuestionRecord, SIGNATURE, withDuplicate } from './question-records';

function recordOf(form: ClientForm | undefined, isDuplicate: boolean) {
  const { questions, signature } = parseQuestsBuilderOptions(form?.quests_builder_options);
  return {
    name: form && !isDuplicate ? form.name : '',
    isForNew: !form || isTrue(form.enable_new_members),
    isForExisting: isTrue(form?.enable_existing_members),
    questions: questions as readonly QuestionRecord[],
    /** A stored form without a signature always gets the block of preferences. */
    wasUnsigned: !!form && !signature,
    hasSignature: !!signature,
    signatureLabel: signature?.label ?? SIGNATURE.label,
  };
}

type FormRecord = ReturnType<typeof recordOf>;

const { text, toggle } = rowsFor<FormRecord>();

const ROWS = [
  text('name', 'Enter member form name'),
  toggle('isForNew', 'New Members', { tooltip: 'All new member sign ups will need to complete' }),
  toggle('isForExisting', 'Existing Members', {
    tooltip:
      "Forces all existing members to complete the form when they next sign in (if they haven't already done so)",
  }),
];

const KINDS = Object.entries(PALETTE).map(([key, { label, icon }]) => ({ key: key as FormQuestionType, label, icon }));

const ACTIONS = [
  { key: 'duplicate', label: 'Duplicate', icon: 'copy-outline' },
  { key: 'edit', label: 'Edit', icon: 'create-outline' },
  { key: 'delete', label: 'Delete', icon: 'trash-outline', isDanger: true },
] as const;

/** Builds a new form, edits one, or makes a new one from a copy. */
@Component({
  selector: 'app-client-form-builder',
  imports: [
    Card,
    Frame,
    IonButton,
    IonIcon,
    IonReorder,
    IonReorderGroup,
    ItemComponent,
    Order,
    QuestionComponent,
    RichHtml,
    SettingRows,
    Signature,
    Switch,
  ],
  templateUrl: './form-builder.dialog.html',
  styles: `
    .row,
    .caption {
      display: flex;
      align-items: center;
    }

    .row {
      background: #fff;
      border-bottom: 1px solid var(--line);
    }

    app-item-component,
    p {
      position: relative;
      flex: 1;
      align-content: center;
      min-width: 0;
      min-height: var(--touch);
      margin: 0;
    }

    /* Disabled controls swallow taps, so a button lies over the question. */
    app-item-component button {
      position: absolute;
      inset: 0;
      width: 100%;
      background: none;
      outline-offset: -2px;
    }
  `,
})
export class ClientFormBuilderComponent {
  readonly form = input<ClientForm>();
  readonly isDuplicate = input(false);
  readonly needAddCommunicationPref = input(false);
  /** The list that it stands in. */
  readonly forms = input.required<ListState<ClientForm>>();
  readonly dialog = inject(DialogRef);

  private readonly alert = inject(AlertService);
  private readonly clientFormsService = inject(ClientFormsService);
  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();

  protected readonly rows = ROWS;
  protected readonly draft = injectDraft({
    first: () => recordOf(this.form(), this.isDuplicate()),
    // A copy needs its model no more, which may be gone by the save.
    load: async () =>
      recordOf(this.isDuplicate() ? this.form() : await this.forms().renew(this.form()), this.isDuplicate()),
  });
  protected readonly isReordering = signal(false);
  protected readonly marks = injectMarks<FormRecord>([
    { field: 'name', isBroken: ({ name }) => !name.trim(), message: 'Please enter form name!' },
  ]);

  protected readonly titleOf = ({ label, type }: QuestionRecord) => withoutTags(label) || type;

  protected async add(): Promise<void> {
    const type = await this.openMenu('', KINDS);
    if (type) this.change((questions) => addQuestion(questions, type));
  }

  protected async openActions(question: QuestionRecord, place: number): Promise<void> {
    const exchange = (by: (current: QuestionRecord, all: FormRecord['questions']) => readonly QuestionRecord[]) =>
      this.change((questions) => withExchanged(questions, question, place, (current) => by(current, questions)));
    switch (await this.openMenu('', ACTIONS)) {
      case 'duplicate':
        return exchange(withDuplicate);
      case 'edit': {
        const edits = await this.dialogs.open(FormSetupModalComponent, { field: question });
        if (edits) exchange((current) => [{ ...current, ...changedFields(edits, question) }]);
        return;
      }
      case 'delete': {
        const ask = {
          header: 'Confirmation',
          message: 'Are you sure you want to remove this tickbox?',
          isDanger: true,
        };
        if (await this.alert.confirm(ask)) exchange(() => []);
      }
    }
  }

  protected async reset(): Promise<void> {
    const ask = { header: 'Clear All Fields!', message: 'Are you sure you want to clear all fields?', isDanger: true };
    if (await this.alert.confirm(ask)) this.change(() => []);
  }

  protected async editSignature(): Promise<void> {
    const { signatureLabel } = this.draft.record();
    const edits = await this.dialogs.open(FormSetupModalComponent, {
      field: { ...SIGNATURE, label: signatureLabel },
    });
    if (edits?.label) this.draft.record().signatureLabel = edits.label;
  }

  protected async onSave(): Promise<void> {
    if (!this.marks.check(this.draft.record)) return;
    const form_id = (!this.isDuplicate() && this.form()?.id) || null;
    await this.draft.save({
      once: !form_id && ['new form'],
      send: (record) =>
        this.clientFormsService.saveForm({
          formData: JSON.stringify(record.questions),
          need_add_signature: toBit(record.hasSignature),
          signature_label: record.signatureLabel,
          need_add_communication_preferences: toBit(record.wasUnsigned || this.needAddCommunicationPref()),
          form_name: record.name,
          form_id,
          enable_new_members: toBit(record.isForNew),
          enable_existing_members: toBit(record.isForExisting),
        }),
      expect: 'success',
      done: 'Form saved successfully.',
      refused: DEFAULT_ERROR_MESSAGE,
      lost: DEFAULT_ERROR_MESSAGE,
      stale: [this.forms()],
      next: () => this.dialog.close(),
    });
  }

  private change(change: (questions: FormRecord['questions']) => FormRecord['questions']): void {
    const record = this.draft.record();
    record.questions = change(record.questions);
  }
}
