import { Component, computed } from '@angular/core';
import { Routes } from '@angular/router';
import { isTrue } from '#core/format/checks';
import { PersonalInfo } from '#core/models/clients/personal-info';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { rowsFor } from '#core/ui/settings/rows';
import { SettingRows } from '#core/ui/settings/setting-rows';
import { injectPersonalInfo } from './personal-info-draft';

const { text } = rowsFor<PersonalInfo>();

const isLocked = (info: PersonalInfo) => isTrue(info.restrict_edition?.restrict_edit_personal_info);
const NOTE = { lines: 3, off: isLocked };

const ROWS = [
  text('goals', 'Goals', NOTE),
  text('injuries', 'Injuries', NOTE),
  text('medical_conditions', 'Medical conditions', NOTE),
  text('plan', 'Plan', NOTE),
  text('nutrition', 'Nutrition', NOTE),
];

/** What a client tells the trainer about goals and health. */
@Component({
  selector: 'app-my-personal-info',
  imports: [Frame, Loaded, SettingRows],
  template: `
    <app-frame
      title="Personal Info"
      home="/setting-menu"
      [action]="restrictEdit() ? '' : 'Save'"
      [slice]="draft.slice"
      (confirm)="info.save()"
    >
      <app-loaded [slice]="draft.slice" [load]="draft.load" [placeholders]="5">
        <ng-template><app-setting-rows [rows]="rows" [record]="draft.record()" /></ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class MyPersonalInfoPage {
  protected readonly info = injectPersonalInfo();
  protected readonly draft = this.info.draft;
  protected readonly rows = ROWS;
  protected readonly restrictEdit = computed(() => isLocked(this.draft.record()));
}

export const PersonalInfoPageModule: Routes = [{ path: '', component: MyPersonalInfoPage }];
