import { booleanAttribute, computed, DestroyRef, Directive, inject, input, output } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import type { ListState } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { ListMode } from '../data/changes';
import { STATUS_TONES } from './holding-mark.widget';
import { injectHoldingMenu } from './holding-menu';

/** What the cards of packages and memberships share. */
@Directive()
export abstract class HoldingCard<Held> {
  /** Where it stands: its editor reads it anew from there. Only a card that is not edited can do without. */
  readonly list = input<ListState<Held>>();
  /** The holder. A card that is only looked at in client mode needs none. */
  readonly client = input<Client>();
  readonly isActive = input(false, { transform: booleanAttribute });
  /** In the list of a template's holders, where the card names the client. */
  readonly isViewActiveClient = input(false, { transform: booleanAttribute });
  /** On the client's own pages. */
  readonly isViewOnDashboard = input(false, { transform: booleanAttribute });
  readonly viewOnly = input(false, { transform: booleanAttribute });
  /** Asks the host to reload. The managed client's own lists need not listen: each change marks them stale. */
  readonly refresh = output<ListMode>();

  private readonly lifetime = inject(DestroyRef);
  protected readonly dialogs = inject(DialogService);
  protected readonly state = inject(StateService);
  protected readonly storage = inject(StorageService);
  protected readonly openMenu = injectHoldingMenu();
  protected readonly run = injectRun();

  protected readonly TONES = STATUS_TONES;
  protected readonly viewerId = computed(() =>
    this.storage.isClientApp() ? this.storage.getUser().id : this.client()?.id,
  );

  /** The list may have reloaded behind the closing dialog, which destroys the card: then `emit` would throw. */
  protected askRefresh(mode: ListMode | false | undefined): void {
    if (mode && !this.lifetime.destroyed) this.refresh.emit(mode);
  }
}
