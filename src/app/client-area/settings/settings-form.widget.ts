import { Component, computed, inject, input, linkedSignal, output, signal, untracked } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { ToastService } from '#core/feedback/toast.service';
import { copyText } from '#core/native/clipboard';
import { openOutside } from '#core/native/open-outside';
import { Environment } from '#core/base/environment';
import { ListRow } from '#core/ui/display/list-row';
import { Field } from '#core/ui/form/field';
import { Switch } from '#core/ui/form/switch';
import { TextDirective } from '#core/ui/form/text.directive';
import { SettingRows, Slot } from '#core/ui/settings/setting-rows';
import { SessionLists } from './booking-rows';
import { clientAreaName, SettingsForm } from './settings-form';
import { settingsRows } from './settings-rows';
import { SortStoreComponent } from './sort-store.dialog';

/** The switches and rules of the client area. It writes into the page's live record, and never saves. */
@Component({
  selector: 'app-settings-form',
  imports: [Field, IonIcon, ListRow, SettingRows, Slot, Switch, TextDirective],
  template: `
    <app-setting-rows [rows]="rows()" [record]="data()" [wrong]="wrong()">
      <ng-template appSlot="address">
        <app-field label="Client Area name">
          <input #name autocapitalize="off" [readOnly]="!webAddressEditable()" [(text)]="webAddress" />
          <button
            end
            type="button"
            class="icon-button"
            [attr.aria-label]="webAddressEditable() ? 'Save name' : 'Edit name'"
            (click)="toggleName(name)"
          >
            <ion-icon [name]="webAddressEditable() ? 'save-outline' : 'create-outline'" aria-hidden="true" />
          </button>
        </app-field>
        @if (data().siteurl; as siteurl) {
          <app-list-row [title]="siteurl">
            <button end type="button" class="icon-button" aria-label="Copy address" (click)="copy(siteurl)">
              <ion-icon name="copy-outline" aria-hidden="true" />
            </button>
            <button end type="button" class="icon-button" aria-label="Preview website" (click)="preview(siteurl)">
              <ion-icon name="open-outline" aria-hidden="true" />
            </button>
          </app-list-row>
        }
      </ng-template>
      <ng-template appSlot="templates">
        <app-switch [(checked)]="data().allow_clients_book_only_my_session_templates">
          Only allow clients to book/request in by choosing a Service, which uses my <b>Session Templates</b> list
          <button
            end
            type="button"
            class="icon-button"
            aria-label="Session Templates"
            (click)="openOutside(templatesPage)"
          >
            <ion-icon name="open-outline" aria-hidden="true" />
          </button>
        </app-switch>
      </ng-template>
    </app-setting-rows>
  `,
})
export class SettingsFormComponent {
  readonly data = input.required<SettingsForm>();
  readonly locations = input.required<SessionLists['locations']>();
  readonly categories = input.required<SessionLists['categories']>();
  readonly wrong = input.required<ReadonlySet<string>>();
  readonly webAddressChange = output<string>();

  private readonly dialogs = inject(DialogService);
  private readonly toast = inject(ToastService);

  protected readonly rows = computed(() => {
    const form = this.data();
    const lists = { locations: this.locations(), categories: this.categories() };
    // Untracked: the choices follow the loaded record, not each edit.
    return untracked(() => settingsRows(form, lists, () => this.dialogs.open(SortStoreComponent)));
  });
  private readonly initialWebAddress = computed(() => clientAreaName(this.data().siteurl));
  protected readonly webAddress = linkedSignal(this.initialWebAddress);
  protected readonly webAddressEditable = signal(false);
  protected readonly templatesPage = `https://${Environment.DOMAIN}/pts/services/#session-templates`;
  protected readonly openOutside = openOutside;

  protected toggleName(field: HTMLInputElement): void {
    this.webAddressEditable.update((isEditable) => !isEditable);
    if (this.webAddressEditable()) field.focus();
    else if (this.webAddress() !== this.initialWebAddress()) this.webAddressChange.emit(this.webAddress());
  }

  protected preview(address: string): void {
    if (/^https?:/i.test(address)) void openOutside(address);
  }

  protected async copy(address: string): Promise<void> {
    if (await copyText(address)) this.toast.info('Copied');
  }
}
