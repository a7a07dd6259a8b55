/*
 * Edits the name through a draft, while the address and the password take separate ways. Saving
 * checks the name rules and hands the draft to the profile. The address is changed in a dialog
 * that sends it at once, without the Save button; afterwards the page brings its draft and the
 * signed-in user up to date. The password has a page of its own.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { rowsFor } from '#core/ui/settings/rows';
import { SettingRows, Slot } from '#core/ui/settings/setting-rows';
import { UserService } from '#session/data/user.service';
import { OwnUserService } from '#session/data/own-user.service';
import { ChangeEmailComponent } from './change-email.dialog';
import { injectProfile, NAME_RULES, ProfileForm } from './profile';

const { heading, link, slot, text } = rowsFor<ProfileForm>();

/** A trainer's own name, e-mail address and password. */
@Component({
  selector: 'app-setting-personal',
  imports: [Field, Frame, IonIcon, Loaded, SettingRows, Slot],
  template: `
    <app-frame title="My Profile" action="Save" home="/setting-menu" [slice]="draft.slice" (confirm)="onSave()">
      <app-loaded [slice]="draft.slice" [load]="draft.load" [placeholders]="3">
        <ng-template>
          <app-setting-rows [rows]="rows" [record]="draft.record()" [wrong]="marks.wrong()">
            <ng-template appSlot="email">
              <app-field label="Email">
                <input readonly [value]="draft.record().email" />
                <button end type="button" class="icon-button" aria-label="Change email" (click)="openChangeEmail()">
                  <ion-icon name="create-outline" aria-hidden="true" />
                </button>
              </app-field>
            </ng-template>
          </app-setting-rows>
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class SettingPersonalPage {
  private readonly dialogs = inject(DialogService);
  private readonly navParams = inject(NavParamsService);
  private readonly ownUser = inject(OwnUserService);
  private readonly userService = inject(UserService);
  private readonly profile = injectProfile();

  protected readonly marks = injectMarks(NAME_RULES);
  /**
   * The profile loads its form together with the data for choice lists; this page has no such
   * lists and keeps the form alone.
   */
  protected readonly draft = injectDraft({ load: async () => (await this.profile.load()).form });
  /**
   * A plain array is enough, as no row depends on loaded data. The slot's name must match the
   * appSlot in the template, which supplies the read-only address with its edit button.
   */
  protected readonly rows = [
    slot('email'),
    text('first', 'First name', { isRequired: true }),
    text('last', 'Last name', { isRequired: true }),
    heading(),
    link('Change password', () => this.navParams.open('/change-password')),
  ];

  /**
   * The draft is saved only when the check passes, so a missing required name keeps the request
   * from being sent.
   */
  protected onSave(): void {
    if (this.marks.check(this.draft.record)) void this.profile.save(this.draft);
  }

  protected async openChangeEmail(): Promise<void> {
    const change = await this.dialogs.open(ChangeEmailComponent, {}, { shape: 'popup' });
    // A cancelled dialog gives no result, and then neither the draft nor the signed-in user is
    // touched.
    if (!change) return;
    // The address has already been accepted by the server here. Writing it into the draft first
    // shows it in the field without waiting for the two calls below, and a later save of the name
    // does not carry the old address.
    this.draft.record().email = change.email;
    // Awaited before the refresh, so the two updates of the signed-in user run one after the
    // other. If this one fails, the refresh is not started.
    await this.ownUser.saved(change);
    await this.userService.refreshUserLogined();
  }
}

export const SettingPersonalPageModule: Routes = [{ path: '', component: SettingPersonalPage }];
