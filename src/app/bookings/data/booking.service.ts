import { inject, Service } from '@angular/core';
import { ClientSettings } from '#core/models/settings/client-settings';
import { StateService } from '#core/state/state.service';
import { isNoWayToPay } from './pay-rules';

/** What the business lets the signed-in client book. */
@Service()
export class BookingService {
  private readonly state = inject(StateService);

  readonly isNoWayToPay = isNoWayToPay;

  get settings(): ClientSettings {
    return this.state.globalState.clientSettings;
  }

  isAllowRequestSession(): boolean {
    const { enable_session_booking, allow_clients_book_without_approval, disable_session_request } = this.settings;
    return !!enable_session_booking && !allow_clients_book_without_approval && !disable_session_request;
  }

  isAllowBookSession = () =>
    !!(this.settings.enable_session_booking && this.settings.allow_clients_book_without_approval);
  isAllowAvailableClasses = () => !!this.settings.enable_class_booking;

  offersClasses = () => !this.settings.hide_classes && this.isAllowAvailableClasses();
  offersSessions = () => !this.settings.hide_sessions && (this.isAllowRequestSession() || this.isAllowBookSession());

  /** A family member pays through the master account. */
  isSubClient = () => !!this.state.globalState.user.parent_family_account_id;

  isStoreOpen(): boolean {
    const { mywebsite_show_clients_store: isShown, hide_store } = this.settings;
    return !!isShown && !hide_store && !this.isSubClient() && !this.state.storeState.setting.noStoreAvailable;
  }
}
