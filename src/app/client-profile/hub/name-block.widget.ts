/*
 * Shows the managed client's badges with either the plain name or a choice between the accounts of
 * the family. It reads the family slice but doesn't load it, and shows a skeleton until rows are
 * there or the load has failed. Choosing an account fetches that client and makes it the managed
 * one, which in turn changes the id that the signals here follow.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { ClientBadges } from '#clients/widgets/client-badges.widget';
import { ClientService } from '#core/data/client.service';
import { findById } from '#core/base/records-by-id';
import { LoaderService } from '#core/feedback/loader.service';
import { ToastService } from '#core/feedback/toast.service';
import { FamilyMember } from '#core/models/clients/client';
import { injectManagedClient } from '#core/data/managed-client';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';

/**
 * Undefined means not loaded yet, while an empty array is a loaded family without members. The
 * template shows a skeleton for the first and the name for the second.
 */
type Family = readonly FamilyMember[] | undefined;

/** The managed client's name, or in a family the switch between its accounts. */
@Component({
  selector: 'app-name-block',
  imports: [Choice, ClientBadges, Field, IonSkeletonText],
  template: `
    @if (familyAccounts() || managed.slices().family.isFailed) {
      <app-client-badges [client]="managed.client()" [hasVaccine]="managed.slices().enableVaccineVerified" />
      @if (options().length) {
        <app-field label="Family account" isLabelHidden>
          <app-choice
            [options]="options()"
            [chosen]="familyAccountSelected()"
            (chosenChange)="onFamilyAccountChange($event)"
          />
        </app-field>
      } @else {
        <h2>{{ managed.name() }}</h2>
      }
    } @else {
      <ion-skeleton-text animated role="status" aria-label="Loading" />
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      min-height: var(--touch);
      margin-top: var(--space-1);
    }

    h2 {
      margin: 0;
      font-size: var(--text-xl);
      font-weight: 700;
    }

    app-field {
      padding: 0;
    }

    ion-skeleton-text {
      width: 160px;
      height: 20px;
      border-radius: 10px;
    }
  `,
})
export class NameBlock {
  private readonly clientService = inject(ClientService);
  private readonly loader = inject(LoaderService);
  private readonly toast = inject(ToastService);
  protected readonly managed = injectManagedClient();

  /** Nothing until loaded. A switch empties the slice: within the same family the options stay. */
  protected readonly familyAccounts = linkedSignal<{ readonly id: string; readonly loaded: Family }, Family>({
    // Turns the items of a slice that isn't loaded into undefined, so that an emptied slice isn't
    // taken for a family without members.
    source: () => {
      const { isInit, items } = this.managed.slices().family;
      return { id: this.managed.id(), loaded: isInit ? items : undefined };
    },
    // Loaded rows win. Without them the old rows stay if the client is the same or is found among
    // them. With rows 1, 2 and 3, a switch from 1 to 2 keeps the options, while a switch to 9
    // drops them.
    computation: ({ id, loaded }, previous) => {
      const isSame = previous?.source.id === id || findById(previous?.value ?? [], id);
      return loaded ?? (isSame ? previous?.value : undefined);
    },
  });
  /**
   * The flag goes through Number because the text '0' would count as true by itself. A main
   * account Ann with '1' becomes "Ann (master account)".
   */
  protected readonly options = computed(() =>
    (this.familyAccounts() ?? []).map(({ id, first, main_account }) => ({
      id,
      name: Number(main_account) ? `${first} (master account)` : first,
    })),
  );
  /**
   * Follows the managed id, but can be set ahead of it while a switch is under way.
   */
  protected readonly familyAccountSelected = linkedSignal(this.managed.id);

  protected async onFamilyAccountChange(id: string): Promise<void> {
    // Kept to notice a switch made elsewhere during the request. If this was 1 and the managed id
    // is 3 when client 2 arrives, client 2 is dropped.
    const from = this.managed.id();
    // Shows the new choice at once, before the client has been fetched.
    this.familyAccountSelected.set(id);
    try {
      const client = await this.loader.hold(() => this.clientService.getByIdAsync(id));
      if (!client) this.toast.danger('This account is not among your clients');
      else if (from === this.managed.id()) this.clientService.refreshCurrentClientManage(client);
    } finally {
      // Runs after success, a missing client and an error alike. The choice then names the account
      // that is really managed, so a failed switch jumps back.
      this.familyAccountSelected.set(this.managed.id());
    }
  }
}
