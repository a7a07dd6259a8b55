import { inject } from '@angular/core';
import { DialogService, lazyDialog } from '#core/feedback/dialog.service';
import { User } from '#core/models/account/user';
import { NavParamsService } from '#core/page/nav-params.service';
import { PlainPath } from '#core/page/pages';
import { StateService } from '#core/state/state.service';

const WHO_ARE_YOU = lazyDialog(() => import('../widgets/who-are-you.dialog').then((m) => m.WhoAreYouModalComponent));

/** Where "Sign up" and "Forgot password?" lead: straight to the business of a brand, else by who the visitor is. */
export function injectRoads() {
  const navParams = inject(NavParamsService);
  const dialogs = inject(DialogService);
  const state = inject(StateService);

  const take = async (road: { readonly brand: PlainPath; readonly trainer: PlainPath; readonly client: PlainPath }) => {
    const { id, name } = state.brand;
    if (id && name.toLowerCase() !== User.DEFAULT_BRAND_NAME) {
      return navParams.open(road.brand, undefined, { queryParams: { ptid: id } });
    }
    const answer = await dialogs.open(WHO_ARE_YOU, {}, { shape: 'popup' });
    return answer && navParams.open(answer.isClient ? road.client : road.trainer);
  };

  return {
    gotoSignUp: () =>
      take({ brand: '/client-signup', trainer: '/authentication-register', client: '/trainer-info-confirm' }),
    gotoPasswordReset: () =>
      take({
        brand: '/authentication-password-reset',
        trainer: '/authentication-password-reset',
        client: '/authentication-password-reset-area',
      }),
  };
}
