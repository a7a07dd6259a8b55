import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertService } from '#core/feedback/alert.service';
import { html } from '#core/format/markup';
import { injectHandOver } from '#core/page/hand-over';
import { AccountRow, extraAccountRows } from '../data/account-choices';
import { AccountList } from '../widgets/account-list.widget';
import { injectSwitch } from '../data/switch-account';

/** Switches to another business of the signed-in owner. */
@Component({
  selector: 'app-authentication-extra-accounts',
  imports: [AccountList],
  template: `
    <app-account-list
      title="Choose your account"
      lead="Select which business account to continue with..."
      home="/setting-menu"
      [load]="load"
      (choose)="onselect($event)"
    />
  `,
})
export class AuthenticationExtraAccountsPage {
  private readonly alert = inject(AlertService);
  private readonly handleSwitch = injectSwitch();
  private readonly accounts = injectHandOver('/authentication-extra-accounts').extraAccounts;
  protected readonly load = async () => extraAccountRows(this.accounts);

  protected async onselect({ name, login }: AccountRow): Promise<void> {
    const isSure = await this.alert.confirm({ message: html`Switch to <strong>${name}</strong>?` });
    if (isSure) await this.handleSwitch(login);
  }
}

export const AuthenticationExtraAccountsPageModule: Routes = [{ path: '', component: AuthenticationExtraAccountsPage }];
