import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { FUTURE_BIRTHDAY_MESSAGE, isFutureBirthday } from '#core/format/birthday';
import { isTrue } from '#core/format/checks';
import { PersonalInfo } from '#core/models/clients/personal-info';
import { NavParamsService } from '#core/page/nav-params.service';
import { StateService } from '#core/state/state.service';
import { injectMarks } from '#core/ui/form/rules';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { rowsFor } from '#core/ui/settings/rows';
import { SettingRows } from '#core/ui/settings/setting-rows';
import { OwnUserService } from '#session/data/own-user.service';
import { injectPersonalInfo } from './personal-info-draft';

const { date, heading, link, text } = rowsFor<PersonalInfo>();

const readOnly = (label: string, value = '') =>
  text({ get: () => value, set: () => undefined }, label, { off: () => true });

/** A client's own contact details, as far as the business lets them be changed. */
@Component({
  selector: 'app-personal-settings',
  imports: [Frame, Loaded, SettingRows],
  template: `
    <app-frame
      title="My Profile"
      home="/setting-menu"
      [action]="restrictEdit() ? '' : 'Save'"
      [slice]="draft.slice"
      (confirm)="saveProfile()"
    >
      <app-loaded [slice]="draft.slice" [load]="draft.load">
        <ng-template
          ><app-setting-rows [rows]="rows()" [record]="draft.record()" [wrong]="marks.wrong()"
        /></ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class PersonalSettingsPage {
  private readonly navParams = inject(NavParamsService);
  private readonly ownUser = inject(OwnUserService);
  private readonly isSubClient = !!inject(StateService).globalState.user.parent_family_account_id;
  private readonly info = injectPersonalInfo();

  protected readonly draft = this.info.draft;
  protected readonly restrictEdit = computed(() =>
    isTrue(this.draft.record().restrict_edition?.restrict_edit_my_profile),
  );
  protected readonly marks = injectMarks<PersonalInfo>([
    { field: 'birthday', isBroken: ({ birthday }) => isFutureBirthday(birthday), message: FUTURE_BIRTHDAY_MESSAGE },
  ]);

  protected readonly rows = computed(() => {
    const { first, last, birthday, client_custom_fields } = this.draft.slice.setting;
    const off = this.restrictEdit;
    const isLoginFixed = this.isSubClient || off();
    return [
      text('email', 'Email', { type: 'email', off: () => isLoginFixed }),
      readOnly('First name', first),
      readOnly('Last name', last),
      birthday ? readOnly('Birthday', birthday) : date('birthday', 'Birthday', { off }),
      text('address', 'Address', { off }),
      text('phone1', 'Mobile', { type: 'tel', off }),
      text('phone2', 'Other number', { type: 'tel', off }),
      text('emergency_contact', 'Emergency contact', { off }),
      ...Object.values(client_custom_fields ?? {}).map(({ label, value }) => readOnly(label, value)),
      heading(),
      link('Change password', () => this.gotoChangePassword(), { when: () => !isLoginFixed }),
    ];
  });

  protected saveProfile(): void {
    if (!this.marks.check(this.draft.record)) return;
    void this.info.save({
      bodyOf: ({ client_custom_fields, ...info }) => ({
        ...info,
        client_custom_fields: Object.entries(client_custom_fields ?? {}).map(([id, value]) => ({ id, value })),
      }),
      then: () => {
        // The health notes of the same record stay out of the user, which is kept in local storage.
        const { email, birthday, address, phone1, phone2, emergency_contact } = this.draft.record();
        const shown = Object.entries({ email, birthday, address, phone1, phone2, emergency_contact });
        return this.ownUser.saved(Object.fromEntries(shown.filter(([, value]) => value !== undefined)));
      },
    });
  }

  private gotoChangePassword(): Promise<boolean> {
    return this.navParams.open('/change-password', undefined, {
      queryParams: { returnUrl: 'setting-personal-settings' },
    });
  }
}

export const PersonalSettingsModule: Routes = [{ path: '', component: PersonalSettingsPage }];
