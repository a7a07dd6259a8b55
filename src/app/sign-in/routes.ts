import type { Account } from '#core/models/account/account';
import { page } from '#core/page/pages';
import type { ChoiceHandOver } from '#session/data/user.service';
import type { FoundHandOver } from './find-business/found-businesses.page';
import { loadFirstPage } from './data/first-page';

export const routes = {
  '/authentication-login': page('guest', loadFirstPage),
  '/authentication-register': page('guest', () =>
    import('./register/register.page').then((m) => m.AuthenticationRegisterPageModule),
  ),
  '/authentication-password-reset': page('guest', () =>
    import('./passwords/password-reset.page').then((m) => m.AuthenticationPasswordResetPageModule),
  ),
  '/authentication-password-reset-area': page('guest', () =>
    import('./passwords/password-reset-area.page').then((m) => m.AuthenticationPasswordResetAreaPageModule),
  ),
  '/authentication-remembers': page('guest', () =>
    import('./remembers/remembers.page').then((m) => m.AuthenticationRemembersPageModule),
  ),
  '/authentication-additional-trainers': page('public', () =>
    import('./accounts/additional-trainers.page').then((m) => m.AuthenticationAdditionalTrainersPageModule),
  ),
  '/authentication-additional-accounts': page<ChoiceHandOver>(
    'guest',
    () => import('./accounts/choose-account.page').then((m) => m.AdditionalAccountsModule),
    { needs: ['user'] },
  ),
  '/authentication-extra-trainers': page<ChoiceHandOver>(
    'guest',
    () => import('./accounts/choose-account.page').then((m) => m.AuthenticationExtraTrainersPageModule),
    { needs: ['user'] },
  ),
  '/authentication-multi-accounts': page<ChoiceHandOver>(
    'guest',
    () => import('./accounts/choose-account.page').then((m) => m.AuthenticationMultiAccountsPageModule),
    { needs: ['user'] },
  ),
  '/authentication-family-accounts': page<ChoiceHandOver>(
    'guest',
    () => import('./accounts/choose-account.page').then((m) => m.AuthenticationFamilyAccountsPageModule),
    { needs: ['user'] },
  ),
  '/authentication-diffirent-accounts': page<ChoiceHandOver>(
    'guest',
    () => import('./accounts/choose-account.page').then((m) => m.AuthenticationDiffirentAccountsPageModule),
    { needs: ['user'] },
  ),
  '/trainer-info-confirm': page('guest', () =>
    import('./find-business/find-business.page').then((m) => m.TrainerInfoConfirmPageModule),
  ),
  '/authentication-trainer-business': page<FoundHandOver>(
    'guest',
    () => import('./find-business/found-businesses.page').then((m) => m.AuthenticationTrainerBusinessPageModule),
    { needs: ['trainers'] },
  ),
  '/client-signup': page('guest', () => import('./sign-up/client-signup.page').then((m) => m.ClientSignupPageModule)),
  '/authentication-introduction': page('both', () =>
    import('./register/introduction.page').then((m) => m.AuthenticationIntroductionPageModule),
  ),
  '/authentication-extra-accounts': page<{ extraAccounts: readonly Account[] }>(
    'both',
    () => import('./accounts/extra-accounts.page').then((m) => m.AuthenticationExtraAccountsPageModule),
    { needs: ['extraAccounts'] },
  ),
  '/change-password': page('both', () =>
    import('./passwords/change-password.page').then((m) => m.ChangePasswordModule),
  ),
};

declare module '#core/page/pages' {
  interface Rooms {
    signIn: typeof routes;
  }
}
