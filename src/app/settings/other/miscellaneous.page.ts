import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { NotifyClientsService } from '#core/data/notify-clients.service';
import { SettingService } from '#core/data/setting.service';
import { VaccineService } from '#core/data/vaccine.service';
import { Setting } from '#core/models/settings/setting';
import { injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { listState } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { StorageService } from '#core/storage/storage.service';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { rowsFor } from '#core/ui/settings/rows';
import { SettingRows, Slot } from '#core/ui/settings/setting-rows';
import { saveAll } from '../data/save-all';
import { injectListKinds, ListEntry } from './list-kinds';
import { ReferenceList } from './reference-list.widget';
import { bitsOf, flagsOf, NOTIFY_FIELDS, SETTING_FIELDS, SWITCH_GROUPS, Switches, VACCINE_FIELDS } from './switches';

const { group, slot } = rowsFor<Switches>();

/** The reference lists, which are saved change by change, and the business-wide switches, which "Save" sends. */
@Component({
  selector: 'app-setting-miscellaneous',
  imports: [Frame, Loaded, ReferenceList, SettingRows, Slot],
  template: `
    <app-frame title="Other" action="Save" home="/setting-menu" [slice]="draft.slice" (confirm)="onSave()">
      <app-loaded [slice]="draft.slice" [load]="draft.load" [placeholders]="11">
        <ng-template>
          <app-setting-rows [rows]="rows" [record]="draft.record()">
            @for (list of lists; track list.kind.key) {
              <ng-template [appSlot]="list.kind.key">
                <app-reference-list [kind]="list.kind" [entries]="list.slice" />
              </ng-template>
            }
          </app-setting-rows>
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class SettingMiscellaneousPage {
  private readonly navParams = inject(NavParamsService);
  private readonly notifyClientsService = inject(NotifyClientsService);
  private readonly settingService = inject(SettingService);
  private readonly storage = inject(StorageService);
  private readonly vaccineService = inject(VaccineService);

  protected readonly lists = injectListKinds().map((kind) => ({ kind, slice: listState<ListEntry>({ pageSize: 0 }) }));
  protected readonly draft = injectDraft({ load: () => this.load() });
  protected readonly rows = [...this.lists.map(({ kind }) => group(kind.title, [slot(kind.key)])), ...SWITCH_GROUPS];

  protected onSave(): void {
    void this.draft.save({
      send: (switches) => this.send(switches),
      expect: 'success',
      done: 'Your changes have been saved',
      refused: (error) => error || 'Unable to save notify clients',
      lost: 'Unable to save settings',
      then: () => this.storage.set(Setting.CODE, flagsOf(this.draft.record(), SETTING_FIELDS)),
      next: () => this.navParams.backTo('/setting-menu'),
    });
  }

  private async load(): Promise<Switches> {
    // Pulling down reloads the whole page.
    for (const { slice } of this.lists) slice.expire();
    const [notify, setting, vaccine] = await Promise.all([
      this.notifyClientsService.requestNotifyClients(),
      this.settingService.requestSetting(SETTING_FIELDS),
      this.vaccineService.getSettings(),
    ]);
    return {
      ...flagsOf(dataOf(notify).result, NOTIFY_FIELDS),
      ...flagsOf(dataOf(setting), SETTING_FIELDS),
      ...flagsOf(dataOf(vaccine), VACCINE_FIELDS),
    };
  }

  private send(switches: Switches) {
    const { notifyClientsService, settingService, vaccineService } = this;
    return saveAll([
      [
        notifyClientsService
          .setNotifyClients(flagsOf(switches, NOTIFY_FIELDS))
          .finally(notifyClientsService.refreshStorage),
        'success',
      ],
      [settingService.setWatchExerciseVideo(switches.hide_watch_exercise_video), 'success'],
      [settingService.setCalendarSettings(switches.calendar_hide_prices, switches.start_calendar_week_on_sunday)],
      [settingService.setChatSettings(bitsOf(switches, ['disable_chat', 'disable_chat_email_notifications']))],
      [vaccineService.setSettings(bitsOf(switches, VACCINE_FIELDS))],
    ]);
  }
}

export const SettingMiscellaneousPageModule: Routes = [{ path: '', component: SettingMiscellaneousPage }];
