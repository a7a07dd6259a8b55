import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ClientFormsService } from '#core/data/client-forms.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ClientFormAnswer } from '#core/models/forms/client-forms';
import { listState, rowsOf } from '#core/state/list-state';
import { StorageService } from '#core/storage/storage.service';
import { ListRow } from '#core/ui/display/list-row';
import { injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { AnswerPreviewComponent } from './answer-preview.dialog';
import { AddNewAnswerComponent } from './new-answer.dialog';

/** The forms that one client has filled in. Its host's add button takes `addLabel` and calls `openAddNewAnswer`. */
@Component({
  selector: 'app-forms-of-client',
  imports: [IonButton, IonIcon, List, ListRow, Row],
  template: `
    <app-list
      [load]="loadAnswers"
      [query]="client().id"
      emptyText="No forms filled in yet"
      emptyImage="assets/img/upcoming_events_empty.svg"
    >
      <app-list-row
        *appRow="let answer of answers"
        icon="reader-outline"
        [title]="'Client form name: ' + answer.name"
        [lines]="['Submission time: ' + answer.quests_submittion_date]"
        isButton
        (open)="openPreview(answer)"
        hasMenu
        (menu)="openActions(answer)"
      />
      <ion-button empty (click)="openAddNewAnswer()"
        ><ion-icon slot="start" name="add-outline" aria-hidden="true" />New Answer</ion-button
      >
    </app-list>
  `,
})
export class FormsOfClientComponent {
  readonly client = input.required<{ readonly id: string }>();

  private readonly clientFormsService = inject(ClientFormsService);
  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();
  private readonly storage = inject(StorageService);

  protected readonly answers = listState<ClientFormAnswer>({ pageSize: 0 });
  /** Empty while the list offers its own button. */
  readonly addLabel = computed(() => (this.answers.items.length ? 'New Answer' : ''));

  protected readonly loadAnswers = async () => rowsOf(await this.clientFormsService.getClientAnswers(this.client().id));
  protected readonly openPreview = (answer: ClientFormAnswer) => this.dialogs.open(AnswerPreviewComponent, { answer });

  async openAddNewAnswer(): Promise<void> {
    await this.dialogs.open(AddNewAnswerComponent, { clientId: this.client().id, answers: this.answers });
  }

  protected async openActions(answer: ClientFormAnswer): Promise<void> {
    const action = await this.openMenu(answer.name, [
      { key: 'preview', label: 'Preview', icon: 'eye-outline' },
      { key: 'remove', label: 'Remove', icon: 'trash-outline', isDanger: true, shown: !this.storage.isClientApp() },
    ]);
    if (action === 'preview') await this.openPreview(answer);
    if (action === 'remove') await this.onRemove(answer.id);
  }

  private onRemove(id: string) {
    return this.run({
      removes: true,
      ask: {
        header: 'Remove form answer',
        message: 'Are you sure you want to remove this form answer?',
      },
      send: () => this.clientFormsService.removeClientAnswer(id),
      done: 'Removed member answer',
      refused: 'Unable to remove member answer',
      stale: [this.answers],
      then: () => this.answers.remove(id),
    });
  }
}
