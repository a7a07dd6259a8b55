import { User } from '../../models/account/user';
import { KioskSettings } from '../../models/clients/kiosk-settings';
import { ClientSettings } from '../../models/settings/client-settings';

export class GlobalState {
  user = new User();
  clientSettings = new ClientSettings();
  mobileKioskSettings = new KioskSettings();
  dateFormat: string | undefined = undefined;
  currencySign: string | undefined = undefined;
  /** A form is being submitted: its button is off and turns. */
  isLoading = false;
  /** The busy layer covers the screen. */
  isLoadingScreen = false;
  /** The busy layer also hides the page, while the brand loads. */
  isShowLoadingCover = false;
}
