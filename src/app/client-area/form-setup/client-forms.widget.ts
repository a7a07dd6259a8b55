import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { ClientFormsService } from '#core/data/client-forms.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { isTrue, toBit } from '#core/format/checks';
import { ClientForm } from '#core/models/forms/client-forms';
import { ListState, rowsOf } from '#core/state/list-state';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { Switch } from '#core/ui/form/switch';
import { injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { ClientFormBuilderComponent } from '../form-builder/form-builder.dialog';
import { CompletedClientsDialog } from './completed-clients.dialog';
import { ClientFormPreviewComponent } from './form-preview.dialog';

const AUDIENCES = [
  { field: 'enable_new_members', label: 'New Clients', hint: 'All new client sign ups will need to complete' },
  {
    field: 'enable_existing_members',
    label: 'Existing Clients',
    hint: "Forces all existing clients to complete the form when they next sign in (if they haven't already done so)",
  },
] as const;

const ACTIONS = [
  { key: 'preview', label: 'Preview', icon: 'eye-outline' },
  { key: 'edit', label: 'Edit', icon: 'create-outline' },
  { key: 'duplicate', label: 'Duplicate', icon: 'copy-outline' },
  { key: 'remove', label: 'Remove', icon: 'trash-outline', isDanger: true },
] as const;

/** The business's forms in the order in which clients meet them, and who must fill in each. */
@Component({
  selector: 'app-client-forms',
  imports: [Hint, IonIcon, IonReorder, List, ListRow, Row, Switch],
  template: `
    <app-list [load]="load" [saveOrder]="saveOrder" emptyText="No client forms yet" [placeholders]="3">
      <div *appRow="let form of forms()" class="form">
        <app-list-row [title]="form.name" hasMenu (menu)="openActions(form)">
          <button type="button" class="completed" (click)="openCompleted(form)">
            Completed: {{ form.count_completed_forms ?? 0 }}
          </button>
          <ion-reorder end />
        </app-list-row>
        @for (audience of audiences; track audience.field) {
          <app-switch
            [label]="audience.label"
            [checked]="isTrue(form[audience.field])"
            (checkedChange)="setAudience(form, audience.field, $event)"
          >
            <button end type="button" class="icon-button" aria-label="More information" [appHint]="audience.hint">
              <ion-icon name="information-circle-outline" aria-hidden="true" />
            </button>
          </app-switch>
        }
      </div>
    </app-list>
  `,
  styles: `
    .form {
      background: #fff;
    }

    .form + .form {
      border-top: 1px solid var(--line);
    }

    .completed {
      width: fit-content;
      margin: -10px 0;
      padding: 12px 0;
      color: var(--brand-ink);
      font: inherit;
      text-decoration: underline;
      background: none;
    }
  `,
})
export class ClientFormsComponent {
  readonly forms = input.required<ListState<ClientForm>>();
  readonly needAddCommunicationPref = input(false);

  private readonly clientFormsService = inject(ClientFormsService);
  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();

  protected readonly audiences = AUDIENCES;
  protected readonly isTrue = isTrue;
  protected readonly load = async () => rowsOf(await this.clientFormsService.getTrainerFormsList());
  protected readonly saveOrder = (forms: readonly ClientForm[]) =>
    this.run({
      send: () => this.clientFormsService.setFormsOrder(forms),
      done: 'Settings saved',
    });

  protected async setAudience(
    form: ClientForm,
    field: (typeof AUDIENCES)[number]['field'],
    isOn: boolean,
  ): Promise<void> {
    const [forms, value] = [this.forms(), toBit(isOn)];
    const show = (shown: unknown) => forms.change(form.id, (row) => ({ ...row, [field]: shown }));
    show(value);
    const saved = await this.run({
      send: () => this.clientFormsService.updateFormSettings({ field, id: form.id, value }),
      done: 'Settings saved',
    });
    if (!saved) show(form[field]);
  }

  protected openCompleted(form: ClientForm): Promise<void> {
    // Answers may be added and removed in there.
    return this.dialogs.open(CompletedClientsDialog, { form }).then(() => this.forms().expire());
  }

  protected async openActions(form: ClientForm): Promise<void> {
    const action = await this.openMenu(form.name, ACTIONS);
    if (action === 'preview') await this.dialogs.open(ClientFormPreviewComponent, { form });
    else if (action === 'remove') await this.remove(form);
    else if (action) await this.openBuilder(form, action === 'duplicate');
  }

  /** Without a form it builds a new one. */
  async openBuilder(form?: ClientForm, isDuplicate = false): Promise<void> {
    const forms = this.forms();
    const needAddCommunicationPref = this.needAddCommunicationPref();
    await this.dialogs.open(ClientFormBuilderComponent, { form, forms, isDuplicate, needAddCommunicationPref });
  }

  private remove({ id }: ClientForm) {
    return this.run({
      removes: true,
      ask: { header: 'Remove form', message: 'Are you sure you want to remove this form?' },
      send: () => this.clientFormsService.deleteForm(id),
      done: 'Removed form',
      refused: 'Unable to remove form',
      then: () => this.forms().remove(id),
    });
  }
}
