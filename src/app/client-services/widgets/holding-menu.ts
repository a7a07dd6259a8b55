import { Component, inject, input } from '@angular/core';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { ListRow, personOf } from '#core/ui/display/list-row';
import { Menu, MenuEntry } from '#core/ui/layout/menu';

/** The menu of a package or membership. It is left by "Close", since "Cancel" is one of its actions. */
@Component({
  selector: 'app-holding-menu',
  imports: [ListRow, Menu],
  template: `
    <app-menu [title]="holder() ? '' : heading()" [entries]="entries()" leave="Close">
      @if (holder(); as holder) {
        <app-list-row [person]="personOf(holder)" [title]="holder.first + ' ' + holder.last" />
      }
    </app-menu>
  `,
  styles: `
    app-menu {
      position: relative;
    }
  `,
})
export class HoldingMenu {
  readonly heading = input('');
  /** Shown in place of the heading. */
  readonly holder = input<Client>();
  readonly entries = input<readonly MenuEntry[]>([]);
  readonly dialog = inject<DialogRef<string>>(DialogRef);

  protected readonly personOf = personOf;
}

export function injectHoldingMenu() {
  const dialogs = inject(DialogService);
  return async <Key extends string>(heading: string, entries: readonly MenuEntry<Key>[], holder?: Client) =>
    (await dialogs.open(HoldingMenu, { heading, entries, holder }, { shape: 'sheet' })) as Key | undefined;
}
