import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { plainText } from '#core/format/plain-text';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ClientsGroup, ClientGroupsService } from '../data/client-groups.service';
import { injectGroupRemoval } from './group-removal';

/** Adds a group of clients, or renames or removes one. */
@Component({
  selector: 'app-clients-group-details',
  imports: [Card, Field, Frame, IonButton, IonIcon, TextDirective],
  template: `
    <app-frame
      [title]="group() ? 'Edit clients group' : 'Add clients group'"
      [action]="group() ? 'Save' : 'Add'"
      (confirm)="onSave()"
    >
      @if (group(); as group) {
        <ion-button end color="danger" aria-label="Delete" (click)="onDelete(group)">
          <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
        </ion-button>
      }
      <app-card>
        <app-field label="Name" isRequired><input [(text)]="name" /></app-field>
      </app-card>
    </app-frame>
  `,
})
export class ClientsGroupDetailsComponent {
  readonly group = input<ClientsGroup>();
  /** Called after a change. */
  readonly refresh = input.required<() => void>();
  readonly dialog = inject(DialogRef);

  private readonly groupsService = inject(ClientGroupsService);
  private readonly remove = injectGroupRemoval();
  private readonly run = injectRun();
  private readonly toast = inject(ToastService);
  protected readonly name = linkedSignal(() => plainText(this.group()?.name));

  protected onSave(): void {
    const [id, name] = [this.group()?.id, this.name()];
    if (!name) return this.toast.danger('Please enter clients group name');
    void this.run({
      once: !id && ['new client group'],
      send: () => this.groupsService.editClientsGroup(id ? { action: 'edit', name, id } : { action: 'add', name }),
      done: null,
      stale: this.refresh(),
      next: () => this.dialog.close(),
    });
  }

  protected async onDelete(group: ClientsGroup): Promise<void> {
    if (await this.remove(group, this.refresh())) this.dialog.close();
  }
}
