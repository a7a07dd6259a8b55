import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AlertService, Question } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { plainText } from '#core/format/plain-text';
import { ListState } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { injectMenu } from '#core/ui/layout/menu';
import { CategoryModalComponent, SaveEntry } from './category.dialog';
import { CategorySample } from './category-sample.widget';
import { ListEntry, ListKind } from './list-kinds';
import { keepFresh } from '#core/page/keep-fresh';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { Stale } from '#core/ui/lists/stale.directive';

const ACTIONS = [
  { key: 'edit', label: 'Edit', icon: 'create-outline' },
  { key: 'delete', label: 'Delete', icon: 'trash-outline', isDanger: true },
] as const;

/** The entries of one reference list. Each change is sent at once. */
@Component({
  selector: 'app-reference-list',
  imports: [CategorySample, IonButton, IonIcon, ListRow, ReloadFailed, Stale],
  host: { class: 'dependent' },
  template: `
    @if (entries().isFailed) {
      <app-reload-failed [text]="entries().failure" (again)="reload()" />
    }
    <div [appStale]="entries().isStale">
      @for (entry of entries().items; track entry.id) {
        <app-list-row
          isButton
          [title]="entry.name"
          [endIcon]="kind().prompts && 'ellipsis-vertical-outline'"
          (open)="open(entry)"
        >
          @if (!kind().prompts) {
            <app-category-sample start [category]="entry" />
          }
        </app-list-row>
      }
    </div>
    <ion-button fill="clear" (click)="openAddCategoryPopup()">
      <ion-icon slot="start" name="add-outline" aria-hidden="true" />{{ kind().addLabel }}
    </ion-button>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class ReferenceList {
  readonly kind = input.required<ListKind>();
  readonly entries = input.required<ListState<ListEntry>>();

  private readonly alert = inject(AlertService);
  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();

  protected async openAddCategoryPopup(): Promise<void> {
    const { title, fresh } = this.kind();
    const name = await this.alert.name(
      { header: `Add new ${title}`, missing: `Please enter ${title} name`, style: 'no-border' },
      { placeholder: `${title} name` },
    );
    if (name) await this.save({ ...fresh?.(), name });
  }

  protected async open(entry: ListEntry): Promise<void> {
    const { prompts } = this.kind();
    if (prompts) return this.openActionsMenu(entry, prompts);
    await this.dialogs.open(CategoryModalComponent, {
      initialValue: entry,
      entries: this.entries(),
      saving: this.saving(),
      remove: this.remove,
    });
  }

  private async openActionsMenu(entry: ListEntry, prompts: NonNullable<ListKind['prompts']>): Promise<void> {
    const { word, missing, rename, remove } = prompts;
    const action = await this.openMenu(entry.name, ACTIONS);
    if (action === 'delete') {
      await this.remove(entry, {
        subHeader: `Are you sure to delete the ${word} ${entry.name}?`,
        message: '',
        ...remove,
      });
    } else if (action === 'edit') {
      const name = await this.alert.name(
        { header: `Edit ${word}`, missing, ...rename },
        { value: plainText(entry.name) },
      );
      if (name) await this.save({ ...entry, name });
    }
  }

  private saving(): SaveEntry {
    const { save, markStale, noun } = this.kind();
    const failure = `Unable to save ${noun}`;
    return {
      send: (entry) => save(entry).finally(markStale),
      expect: 'success',
      done: 'Your changes have been saved',
      refused: (error) => error || failure,
      lost: failure,
      stale: [this.entries()],
    };
  }

  private async save(entry: Omit<ListEntry, 'id'> & Partial<ListEntry>): Promise<void> {
    const saving = this.saving();
    await this.run({ ...saving, once: !entry.id && [`new ${this.kind().noun}`], send: () => saving.send(entry) });
  }

  protected readonly reload = () => this.entries().load(this.kind().load);

  constructor() {
    keepFresh(this.entries, this.reload, () => false);
  }

  private readonly remove = (entry: ListEntry, question: Question) => {
    const { remove, isRemoved = 'success', markStale, removeVerb, noun } = this.kind();
    const failure = `Unable to ${removeVerb} ${noun}`;
    return this.run({
      removes: true,
      ask: { ...question, isLocked: true },
      send: () => remove(entry).finally(markStale),
      expect: isRemoved,
      done: null,
      refused: (error) => error || failure,
      then: () => this.entries().remove(entry.id),
    });
  };
}
