import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { DialogService } from '#core/feedback/dialog.service';
import { User } from '#core/models/account/user';
import { StateService } from '#core/state/state.service';
import { WhoAreYouModalComponent } from '../widgets/who-are-you.dialog';

/** Where "Sign up" and "Forgot password?" lead: straight to the business of a brand, else by who the visitor is. */
export function injectRoads() {
  const navigation = inject(NavController);
  const dialogs = inject(DialogService);
  const state = inject(StateService);

  const take = async (road: { readonly brand: string; readonly trainer: string; readonly client: string }) => {
    const { id, name } = state.brand;
    if (id && name.toLowerCase() !== User.DEFAULT_BRAND_NAME) {
      return navigation.navigateForward(road.brand, { queryParams: { ptid: id } });
    }
    const answer = await dialogs.open(WhoAreYouModalComponent, {}, { shape: 'popup' });
    return answer && navigation.navigateForward(answer.isClient ? road.client : road.trainer);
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
