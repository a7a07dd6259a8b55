import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { DialogRef, DialogService } from '../../feedback/dialog.service';
import { mayHaveChanged } from '../../state/topics';
import { PlainPipe } from '../display/name.pipe';

export interface MenuEntry<Key extends string = string> {
  readonly key: Key;
  readonly label: string;
  readonly icon?: string;
  readonly shown?: boolean;
  /** Why the entry is disabled. It stays visible, with this reason. */
  readonly off?: string;
  readonly isDanger?: boolean;
  /** Opens a window or a file chooser, which browsers allow only within the tap: the menu does not close first. */
  readonly isInTap?: boolean;
  /** Runs over the open menu, which closes only when something has changed, or may have. */
  readonly attempt?: () => Promise<unknown>;
}

/** The menu of most rows. */
export const EDIT_OR_REMOVE = [
  { key: 'edit', label: 'Edit', icon: 'create-outline' },
  { key: 'remove', label: 'Remove', icon: 'trash-outline', isDanger: true },
] as const;

@Component({
  selector: 'app-menu',
  imports: [IonIcon, IonItem, IonLabel, IonList, PlainPipe],
  host: { class: 'ion-page' },
  template: `
    @if (title()) {
      <h2>{{ title() | plain }}</h2>
    }
    <ng-content />
    <ion-list lines="full">
      @for (entry of entries(); track entry.key) {
        <ion-item button [detail]="false" [disabled]="!!entry.off" (click)="choose(entry)">
          @if (entry.icon) {
            <ion-icon slot="start" [name]="entry.icon" [class.text-danger]="entry.isDanger" aria-hidden="true" />
          }
          <ion-label [class.text-danger]="entry.isDanger && !entry.off">
            {{ entry.label | plain }}
            @if (entry.off) {
              <p>{{ entry.off | plain }}</p>
            }
          </ion-label>
        </ion-item>
      }
      <ion-item button [detail]="false" lines="none" (click)="dialog.back()">
        <ion-label class="text-soft">{{ leaveLabel() }}</ion-label>
      </ion-item>
    </ion-list>
  `,
  styles: `
    :host {
      background: var(--surface);
      padding-bottom: env(safe-area-inset-bottom);
      overflow-y: auto;
    }

    /* The reason of a disabled entry must stay readable. */
    ion-item.item-disabled {
      opacity: 1;
      --color: var(--ink-soft);
    }

    .item-disabled ion-icon {
      opacity: 0.4;
    }

    h2 {
      margin: 0;
      padding: var(--space-4) var(--space-4) var(--space-2);
      color: var(--ink-soft);
      font-size: var(--text-s);
      font-weight: 600;
    }
  `,
})
export class Menu {
  readonly title = input('');
  readonly entries = input<readonly MenuEntry[]>([]);
  /** The label of the last row, which dismisses the menu. */
  readonly leave = input('Cancel');
  readonly dialog = inject<DialogRef<string>>(DialogRef);
  /** Two rows "Cancel" could be taken for each other, and one may end a membership. */
  protected readonly leaveLabel = computed(() =>
    this.entries().some(({ label }) => label === this.leave()) ? 'Close' : this.leave(),
  );

  protected async choose({ key, attempt, isInTap }: MenuEntry): Promise<void> {
    if (isInTap && !attempt) this.dialog.closeInTap(key);
    else if (!attempt || (await mayHaveChanged(attempt()))) this.dialog.close(key);
  }
}

/**
 * `const openMenu = injectMenu()`: shows the entries and resolves with the key of the chosen one. Which entries show,
 * and why one is off, is decided by a pure function beside the page, where it can be tested.
 */
export function injectMenu() {
  const dialogs = inject(DialogService);
  return async <Key extends string>(
    title: string,
    entries: readonly MenuEntry<Key>[],
    leave = 'Cancel',
  ): Promise<Key | undefined> => {
    const shown = entries.filter((entry) => entry.shown !== false);
    return (await dialogs.open(Menu, { title, entries: shown, leave }, { shape: 'sheet' })) as Key | undefined;
  };
}
