import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { lines } from '#core/format/markup';
import { getFileSize } from '#core/format/units';
import { SharedDocument } from '#core/models/clients/shared-document';
import { ListRow } from '#core/ui/display/list-row';

type ShownFile = Pick<SharedDocument, 'public_filename' | 'extension' | 'filesize'> & { readonly web_date?: string };

/** Type, name, date and size of a file. Projected content shows beside it. */
@Component({
  selector: 'app-document-row',
  imports: [ListRow],
  host: { '[class.shared]': 'isShared()' },
  template: `
    <app-list-row
      [title]="name()"
      [lines]="[details()]"
      [isButton]="hasMenu()"
      [hasMenu]="hasMenu()"
      (open)="menu.emit()"
      (menu)="menu.emit()"
    >
      <span start class="type" data-tone="brand" aria-hidden="true">{{ file().extension }}</span>
      <ng-content ngProjectAs="[end]" />
    </app-list-row>
  `,
  styles: `
    :host {
      display: block;
    }

    :host(:not(:last-child)) {
      border-bottom: 1px solid var(--line);
    }

    :host(.shared) {
      background: var(--info-background);
    }

    .type {
      display: grid;
      flex: none;
      place-items: end center;
      width: 36px;
      height: var(--touch);
      padding-bottom: var(--space-1);
      overflow: hidden;
      font-size: 10px;
      font-weight: 700;
      text-transform: uppercase;
      background: var(--tone-background);
      border: 1px solid;
      border-radius: 5px 14px 5px 5px;
    }
  `,
})
export class DocumentRow {
  readonly file = input.required<ShownFile>();
  readonly isShared = input(false);
  readonly hasMenu = input(false, { transform: booleanAttribute });
  readonly menu = output();

  /** Escaped: a row would apply `<b>` or `&amp;` in a title, but in a file name they are plain characters. */
  protected readonly name = computed(() => lines(this.file().public_filename ?? ''));
  protected readonly details = computed(() => {
    const { web_date, filesize } = this.file();
    return [web_date, getFileSize(filesize || 0), this.isShared() && 'Shared'].filter(Boolean).join(' · ');
  });
}
