import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { ACCOUNT_CHOICES } from '../data/account-choices';
import { ChooseAccount } from './choose-account.widget';

const imports = [ChooseAccount];
const template = `<app-choose-account [choice]="choice" />`;

@Component({ selector: 'app-authentication-extra-trainers', imports, template })
export class AuthenticationExtraTrainersPage {
  protected readonly choice = ACCOUNT_CHOICES.extraTrainers;
}

@Component({ selector: 'app-additional-accounts', imports, template })
export class AdditionalAccountsPage {
  protected readonly choice = ACCOUNT_CHOICES.additionalAccounts;
}

@Component({ selector: 'app-authentication-multi-accounts', imports, template })
export class AuthenticationMultiAccountsPage {
  protected readonly choice = ACCOUNT_CHOICES.multiAccounts;
}

@Component({ selector: 'app-authentication-family-accounts', imports, template })
export class AuthenticationFamilyAccountsPage {
  protected readonly choice = ACCOUNT_CHOICES.familyAccounts;
}

@Component({ selector: 'app-authentication-diffirent-accounts', imports, template })
export class AuthenticationDiffirentAccountsPage {
  protected readonly choice = ACCOUNT_CHOICES.differentAccounts;
}

export const AuthenticationExtraTrainersPageModule: Routes = [{ path: '', component: AuthenticationExtraTrainersPage }];
export const AdditionalAccountsModule: Routes = [{ path: '', component: AdditionalAccountsPage }];
export const AuthenticationMultiAccountsPageModule: Routes = [{ path: '', component: AuthenticationMultiAccountsPage }];
export const AuthenticationFamilyAccountsPageModule: Routes = [
  { path: '', component: AuthenticationFamilyAccountsPage },
];
export const AuthenticationDiffirentAccountsPageModule: Routes = [
  { path: '', component: AuthenticationDiffirentAccountsPage },
];
