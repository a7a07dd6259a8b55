/*
 * Lets the user pick another account and confirms the choice before switching. The list widget
 * loads its rows through load and reports the chosen one to onselect. From there an owner who
 * picks a staff account answers a yes or no question, while the other switches ask for a password.
 * Both ways end in the same switch function with the same basic record.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { isSameId } from '#core/base/records-by-id';
import { AlertService } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { ToastService } from '#core/feedback/toast.service';
import { rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { UserService } from '#session/data/user.service';
import { AccountRow, otherTrainerRows } from '../data/account-choices';
import { AccountList } from '../widgets/account-list.widget';
import { injectSwitch } from '../data/switch-account';

/** Switches to another account: one of the business's staff, or one with the same e-mail address. */
@Component({
  selector: 'app-authentication-additional-trainers',
  imports: [AccountList],
  template: `
    <app-account-list title="Choose Your Account" home="/setting-menu" [load]="load" (choose)="onselect($event)" />
  `,
})
export class AuthenticationAdditionalTrainersPage {
  private readonly alert = inject(AlertService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly handleSwitch = injectSwitch();

  /**
   * Passes the current user's id along with the rows. It is an arrow function because the list
   * gets it as a value.
   */
  protected readonly load = async () =>
    otherTrainerRows(rowsOf(await this.userService.getMultipleUsers()), this.state.globalState.user.id);

  protected async onselect({ name, login }: AccountRow): Promise<void> {
    const { trainer_id, email } = this.state.globalState.user;
    // Staff who pick the account they are already using get no question and no switch.
    if (trainer_id && isSameId(login.id, trainer_id)) return;
    const question = {
      header: 'Switch account confirmation',
      message: html`Switch to <strong>${name}</strong>?`,
    };
    // The current user's e-mail address replaces one in the row's login, as it is spread first.
    const account = { ...login, email, remember_me: 1 };

    // An owner needs no password for the accounts of the staff.
    if (!trainer_id && login.login_as === 'pt') {
      if (await this.alert.confirm(question)) await this.handleSwitch(account);
      return;
    }
    // Reached by staff for any other account, and by an owner for a login that is not of the kind
    // pt.
    const password = await this.alert.input(
      { ...question, yes: 'Yes', no: 'No', style: 'left-content' },
      { type: 'password', placeholder: 'Password' },
    );
    // An empty string means the prompt was confirmed with nothing typed, which earns a message.
    // Any other result without a password ends quietly, with the account unchanged.
    if (password) await this.handleSwitch({ ...account, password });
    else if (password === '') this.toast.danger('Please enter the password!');
  }
}

export const AuthenticationAdditionalTrainersPageModule: Routes = [
  { path: '', component: AuthenticationAdditionalTrainersPage },
];
