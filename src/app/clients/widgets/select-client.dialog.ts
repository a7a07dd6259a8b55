import { Component, computed, inject, input } from '@angular/core';
import { AlertService } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { choiceOf, ClientsChoice, CONFIRM_CHANGES, idSet } from '../data/choice';
import { ClientPicker, PickerKind } from './client-picker.widget';

/** Ticks members of a given list: as a rule those of a family who share a membership or a package. */
@Component({
  selector: 'app-select-client',
  imports: [ClientPicker],
  template: `
    <app-client-picker
      [kind]="kind()"
      [loadClients]="loadMembers"
      [selectedIds]="selectedIds()"
      [tickedIds]="tickedIds()"
      [cancelled]="cancelledClients()"
      [hasAllRow]="isShowSelectAll()"
      [isReadOnly]="isDisabledEdition()"
      (confirm)="onSave($event)"
      (left)="dialog.close()"
    />
  `,
})
export class SelectClientComponent {
  /** Clients, or the accounts of a family as the server lists them. */
  readonly clients = input<readonly Partial<Client>[]>([]);
  readonly selectedIds = input<readonly string[]>([]);
  readonly cancelledClients = input<Readonly<Record<string, boolean>>>({});
  readonly isShareFamilyAccountModal = input(false);
  readonly isConfirmHasChanges = input(false);
  readonly isShowSelectAll = input(false);
  readonly isDisabledEdition = input(false);
  readonly dialog = inject<DialogRef<ClientsChoice>>(DialogRef);

  private readonly alert = inject(AlertService);
  private readonly members = computed(() =>
    this.clients().flatMap((member) => (member.status === 'archived' ? [] : new Client(member))),
  );
  protected readonly loadMembers = () => Promise.resolve(this.members());
  protected readonly tickedIds = computed(() =>
    this.isShowSelectAll() && !idSet(this.selectedIds()).size ? this.members().map(({ id }) => id) : undefined,
  );
  protected readonly kind = computed((): PickerKind => {
    const isOpenList = !this.isShareFamilyAccountModal();
    return {
      title: 'Select members',
      noun: 'member',
      placeholder: 'Search member',
      step: 15,
      isMany: true,
      hasTabs: false,
      hasGroups: isOpenList,
      isResetByGroups: true,
      hasAddButton: isOpenList,
      canPull: isOpenList,
      leadNote: '(prospect)',
      hasNotes: false,
      hasVaccine: false,
    };
  });

  protected async onSave(choice: ClientsChoice): Promise<void> {
    const isKept = !this.isConfirmHasChanges() || !choice.isChanges || (await this.alert.confirm(CONFIRM_CHANGES));
    const before = idSet(this.selectedIds());
    if (isKept !== undefined) this.dialog.close(isKept ? choice : choiceOf(before, before));
  }
}
