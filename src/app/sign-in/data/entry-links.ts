import { inject, InjectionToken } from '@angular/core';
import { DialogService, LazyDialog } from '#core/feedback/dialog.service';
import { User } from '#core/models/account/user';
import { NavParamsService } from '#core/page/nav-params.service';
import { PlainPath } from '#core/page/pages';
import { StateService } from '#core/state/state.service';
import type { WhoAreYouModalComponent } from '../widgets/who-are-you.dialog';

/** The shell provides it, from the second bundle. */
export const WHO_ARE_YOU = new InjectionToken<LazyDialog<WhoAreYouModalComponent>>('WHO_ARE_YOU');

/** Opens "Sign up" and "Forgot password?": for the business of a brand, or else after asking who the visitor is. */
export function injectEntryLinks() {
  const navParams = inject(NavParamsService);
  const dialogs = inject(DialogService);
  const state = inject(StateService);
  const whoAreYou = inject(WHO_ARE_YOU);

  const open = async (paths: {
    readonly brand: PlainPath;
    readonly trainer: PlainPath;
    readonly client: PlainPath;
  }) => {
    const { id, name } = state.brand;
    if (id && name.toLowerCase() !== User.DEFAULT_BRAND_NAME) {
      return navParams.open(paths.brand, undefined, { queryParams: { ptid: id } });
    }
    const answer = await dialogs.open(whoAreYou, {}, { shape: 'popup' });
    return answer && navParams.open(answer.isClient ? paths.client : paths.trainer);
  };

  return {
    gotoSignUp: () =>
      open({ brand: '/client-signup', trainer: '/authentication-register', client: '/trainer-info-confirm' }),
    gotoPasswordReset: () =>
      open({
        brand: '/authentication-password-reset',
        trainer: '/authentication-password-reset',
        client: '/authentication-password-reset-area',
      }),
  };
}
