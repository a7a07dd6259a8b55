import { User } from '../../models/account/user';
import { KioskSettings } from '../../models/clients/kiosk-settings';
import { ClientSettings } from '../../models/settings/client-settings';

export class GlobalState {
  user = new User();
  clientSettings = new ClientSettings();
  mobileKioskSettings = new KioskSettings();
  dateFormat: string | undefined = undefined;
  currencySign: string | undefined = undefined;
  // The busy flags are written by `LoaderService` alone.
  /** A form is being submitted: its button is disabled and shows a spinner. */
  readonly isLoading: boolean = false;
  /** The busy layer covers the screen. */
  readonly isLoadingScreen: boolean = false;
  /** The busy layer also hides the page, while the brand loads. */
  readonly isShowLoadingCover: boolean = false;
}
