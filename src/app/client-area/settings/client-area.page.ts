import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { EventLocationService } from '#calendar/data/event-location.service';
import { ClientAreaService } from '#core/data/client-area.service';
import { EventCategoryService } from '#core/data/event-category.service';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { content, Refused } from '#core/models/api-reply';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { injectMarks } from '#core/ui/form/rules';
import { Frame } from '#core/ui/layout/frame';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { keepFresh } from '#core/page/keep-fresh';
import { Loaded } from '#core/ui/lists/loaded';
import { UserService } from '#session/data/user.service';
import { defaultFormRequest } from '../form-setup/default-form';
import { FormSetupComponent } from '../form-setup/form-setup.widget';
import { SessionLists } from './booking-rows';
import { hasEdits, SettingsForm, settingsFormOf, settingsRequest } from './settings-form';
import { SettingsFormComponent } from './settings-form.widget';

const CLIENT_AREA_SETTINGS_TAB = 'CLIENT_AREA_SETTINGS_TAB';
const CLIENT_FORM_SETUP_TAB = 'CLIENT_FORM_SETUP_TAB';
/** Not in the tab strip: only the query parameter `tab` opens it. */
const MOBILE_KIOSK_SETUP_TAB = 'MOBILE_KIOSK_SETUP_TAB';

const SAVED = 'Client Area settings has been saved';
const FAILED = { refused: (error: string) => error || DEFAULT_ERROR_MESSAGE, lost: DEFAULT_ERROR_MESSAGE };

/** What the business offers its clients, and what they must fill in. Save acts on the tab that shows. */
@Component({
  selector: 'app-setting-client-area',
  imports: [FormSetupComponent, Frame, Loaded, Pane, SettingsFormComponent, Tabbed, TabStrip],
  template: `
    <app-frame
      title="Client Area"
      action="Save"
      [slice]="draft.slice"
      [isScrolled]="!draft.slice.isInit"
      [back]="onBack"
      [addLabel]="addLabel()"
      (add)="formSetup()?.openAddNewForm()"
      (confirm)="onSave()"
    >
      @if (!draft.slice.isInit) {
        <app-tab-strip [tabs]="tabs" [(active)]="activatedTab" />
      }
      <app-loaded [slice]="draft.slice" [load]="draft.load" [canPull]="false">
        <ng-template>
          <app-tabbed [tabs]="tabs" [(active)]="activatedTab">
            <ng-template appPane="CLIENT_AREA_SETTINGS_TAB">
              <app-settings-form
                [data]="draft.record()"
                [locations]="lists.setting.locations"
                [categories]="lists.setting.categories"
                [wrong]="marks.wrong()"
                (webAddressChange)="rename($event)"
              />
            </ng-template>
            <ng-template appPane="CLIENT_FORM_SETUP_TAB"><app-form-setup [settings]="draft.record()" /></ng-template>
          </app-tabbed>
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
  styles: `
    app-loaded {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
  `,
})
export class SettingClientAreaPage {
  private readonly clientAreaService = inject(ClientAreaService);
  private readonly eventCategoryService = inject(EventCategoryService);
  private readonly eventLocationService = inject(EventLocationService);
  private readonly navParams = inject(NavParamsService);
  private readonly asked = inject(ActivatedRoute).snapshot.queryParamMap.get('tab');
  private readonly run = injectRun();
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);

  protected readonly formSetup = viewChild(FormSetupComponent);
  protected readonly tabs = [
    { key: CLIENT_AREA_SETTINGS_TAB, title: 'Settings' },
    { key: CLIENT_FORM_SETUP_TAB, title: 'Client Form Setup' },
  ];
  protected readonly activatedTab = signal(
    [CLIENT_FORM_SETUP_TAB, MOBILE_KIOSK_SETUP_TAB].find((tab) => tab === this.asked) ?? CLIENT_AREA_SETTINGS_TAB,
  );
  protected readonly draft = injectDraft({ load: () => this.loadSettings() });
  protected readonly lists = itemState<SessionLists>({ setting: { locations: [], categories: [] } });
  protected readonly addLabel = computed(() =>
    this.draft.slice.isInit && this.activatedTab() === CLIENT_FORM_SETUP_TAB ? 'Add form' : '',
  );
  protected readonly marks = injectMarks<SettingsForm>([
    {
      field: 'terms_conditions_message',
      isBroken: (form) => !!form.terms_conditions_options && !form.terms_conditions_message,
      message: 'Please enter Term & Condition.',
    },
  ]);

  protected readonly onBack = () => this.navParams.backTo('/setting-menu');

  constructor() {
    const load = async () => {
      const [locations, categories] = await Promise.all([
        this.eventLocationService.getAll(),
        this.eventCategoryService.getAll(false),
      ]);
      return { locations, categories };
    };
    keepFresh(
      () => this.lists,
      () => this.lists.load(load),
    );
  }

  protected async onSave(): Promise<void> {
    const tab = this.activatedTab();
    if (tab === CLIENT_FORM_SETUP_TAB) await this.saveFormSetup();
    else if (tab === MOBILE_KIOSK_SETUP_TAB) await this.saveKioskSettings();
    else await this.saveSettings(SAVED, this.onBack);
  }

  protected async rename(typed: string): Promise<void> {
    const name = typed.trim();
    if (name.length >= 3) await this.saveSettings(SAVED, () => this.draft.slice.markStale(), name);
    else
      this.toast.info('Your address is disallowed or invalid, please enter a minimum of the 3 letters and/or numbers');
  }

  private async loadSettings(): Promise<SettingsForm> {
    const record = dataOf(await this.clientAreaService.getClientAreaSettings());
    // It would open with everything off, and be saved so.
    if (!content(record)) throw new Refused('');
    return settingsFormOf(record);
  }

  private async saveSettings(done: string | null, next?: () => unknown, webaddr?: string): Promise<boolean> {
    if (!this.marks.check(this.draft.record)) return false;
    return !!(await this.draft.save({
      send: (form) => this.clientAreaService.saveClientAreaSettings(settingsRequest(form, webaddr)),
      expect: 'success',
      done,
      ...FAILED,
      next,
    }));
  }

  private async saveFormSetup(): Promise<void> {
    // Saving leaves the page, so edits on the other tab are saved first.
    if (hasEdits(this.draft.record(), this.draft.slice.setting) && !(await this.saveSettings(null))) {
      return this.activatedTab.set(CLIENT_AREA_SETTINGS_TAB);
    }
    await this.draft.save({
      send: (form) => this.clientAreaService.saveClientFormSettings(defaultFormRequest(form)),
      done: SAVED,
      ...FAILED,
      next: this.onBack,
    });
  }

  private async saveKioskSettings(): Promise<void> {
    await this.run({
      // No screen edits them: they go back as they are now.
      send: async () =>
        this.userService.saveMobileKioskSettings(
          new KioskSettings(dataOf(await this.userService.getMobileKioskSettings(), null)),
        ),
      done: 'Mobile kiosk settings has been saved',
      ...FAILED,
      next: this.onBack,
    });
  }
}

export const SettingClientAreaPageModule: Routes = [{ path: '', component: SettingClientAreaPage }];
