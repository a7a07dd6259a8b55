/*
 * Puts a client's home together from two separate loads: the summary report feeds the tiles and
 * the payment rows, and the store feeds the membership and package cards. The report is read from
 * shared state, while the store belongs to this component. The client settings in the global state
 * decide which parts show, and the check-in row depends on them alone, not on either load. A
 * forced reload of the report also expires the store and refreshes the settings before it asks for
 * the new report.
 */
import { Component, computed, inject } from '@angular/core';
import { StoreSummary } from '#calendar/data/event-answers';
import { EventService } from '#calendar/data/event.service';
import { ClientService } from '#core/data/client.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectPrice } from '#core/ui/display/price.pipe';
import { ClientPackage } from '#core/models/services/client-package';
import { NavParamsService } from '#core/page/nav-params.service';
import { keepFresh } from '#core/page/keep-fresh';
import { itemState } from '#core/state/item-state';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { ListRow } from '#core/ui/display/list-row';
import { Tiles } from '#core/ui/display/tiles';
import { Loaded } from '#core/ui/lists/loaded';
import { MembershipService } from '#services/data/membership.service';
import { UserService } from '#session/data/user.service';
import { homePayments, homeTiles } from './home-tiles';
import { QrcodeGeneratorComponent } from './qrcode.dialog';
import { MembershipClientItemSmallComponent } from './small-membership.widget';
import { PackageClientItemSmallComponent } from './small-package.widget';

/** A client's home: the check-in code, what comes next, the account, and the memberships and packages in use. */
@Component({
  selector: 'app-dashboard-client',
  imports: [ListRow, Loaded, MembershipClientItemSmallComponent, PackageClientItemSmallComponent, Tiles],
  template: `
    @let settings = global().clientSettings;
    <!-- Outside of what is loaded: the code is needed at the door, also with a poor connection. -->
    @if (settings.kiosk_enabled && settings.onsite_check_in) {
      <app-list-row isCard isButton icon="qr-code-outline" title="Onsite Check-in" (open)="openQRcode()" />
    }
    <app-loaded isReadOnly [slice]="summary()" [load]="getSummary">
      <ng-template>
        <app-tiles [figures]="tiles()" />
        @if (payments().length) {
          <div class="card">
            @for (row of payments(); track row.label) {
              <app-list-row
                isButton
                [icon]="row.icon"
                [title]="row.label"
                [lines]="[row.note]"
                [amount]="'' + row.value"
                [tone]="row.tone"
                (open)="navParams.open(row.path)"
              />
            }
          </div>
        }
        @if (!settings.hide_online_store_purchases && !settings.hide_package_membership_cards) {
          <app-loaded [slice]="store" [load]="getStore" [placeholders]="2" [canPull]="false">
            <ng-template>
              @for (membership of memberships(); track membership.id) {
                <app-membership-client-item-small [membership]="membership" [client]="global().user" />
              }
              @for (package of packages(); track package.id) {
                <app-package-client-item-small [package]="package" [client]="global().user" />
              }
            </ng-template>
          </app-loaded>
        }
      </ng-template>
    </app-loaded>
  `,
})
export class DashboardClientComponent {
  private readonly clientService = inject(ClientService);
  private readonly dialogs = inject(DialogService);
  private readonly eventService = inject(EventService);
  private readonly membershipService = inject(MembershipService);
  protected readonly navParams = inject(NavParamsService);
  /**
   * `injectPrice` has to run while the component is being created, so the resulting function is
   * kept here and passed on to the plain functions that build the tiles.
   */
  private readonly price = injectPrice();
  private readonly state = inject(StateService);
  private readonly userService = inject(UserService);

  /**
   * Passed as it is to the inner `app-loaded` and to `keepFresh`, so both work on the same state
   * with the same loader.
   */
  protected readonly store = itemState<StoreSummary>({ follows: ['holdings', 'bookings', 'money'] });
  protected readonly global = computed(() => this.state.globalState);
  /** Shared with the finance pages, so it holds the report as the server sends it. */
  protected readonly summary = computed(() => this.state.clientsState.management.summary);

  /**
   * Gathers what `homeTiles` and `homePayments` need besides the report, so that neither has to
   * inject anything. It is computed again when the settings or the user change.
   */
  private readonly view = computed(() => {
    const { clientSettings: settings, user } = this.global();
    // An account with a parent family account counts as a sub-account, and `homePayments` then
    // returns no rows for it.
    return { settings, isSubAccount: !!user.parent_family_account_id, price: this.price };
  });
  protected readonly tiles = computed(() =>
    homeTiles(this.summary().setting, this.view()).map((tile) => ({
      ...tile,
      // The tiles come as plain data with a path, and each gets its own way to navigate here. The
      // payment rows do without this, since the template opens their path itself.
      open: () => this.navParams.open(tile.path),
    })),
  );
  /**
   * Empty when payments are hidden or the client is a sub-account. The template then leaves out
   * the whole card instead of showing an empty one.
   */
  protected readonly payments = computed(() => homePayments(this.summary().setting, this.view()));
  /**
   * The store holds the memberships keyed in an object, of which just the values are used. Before
   * they have come, the empty object stands in and the list is empty.
   */
  protected readonly memberships = computed(() =>
    this.membershipService.getMembershipClientsFormat(Object.values(this.store.setting.memberships ?? {})),
  );
  /**
   * Wraps each raw record in the model that the package widget takes. New instances are made on
   * each computation, so the template tracks them by id, not by identity.
   */
  protected readonly packages = computed(() =>
    Object.values(this.store.setting.packages ?? {}).map((record) => new ClientPackage(record)),
  );

  /**
   * `getStore` is written further down but already exists here, because field initialisers run
   * before the constructor's body.
   */
  constructor() {
    // Not awaited: the page renders with the settings that the state already holds, and what is
    // computed from them follows when they change.
    void this.userService.getClientSettings();
    // At once, not only when the report above it has come.
    keepFresh(
      () => this.store,
      () => this.store.load(this.getStore),
      () => false,
    );
  }

  /**
   * An arrow function in a field, because it is handed over as a bare reference to `app-loaded`
   * and `load` and would lose `this` as a method.
   */
  protected readonly getStore = async () => dataOf(await this.eventService.getDashboardStore());

  /**
   * The order matters on a forced load: the settings are awaited before the report is requested,
   * so if refreshing them fails, the report is not asked for.
   */
  protected readonly getSummary = async (isForced: boolean) => {
    if (isForced) {
      // The store has its own load, so fetching the report again would not renew the cards below
      // it.
      this.store.expire();
      await this.userService.refreshClientSettings();
    }
    // The user's id is read at this point, after any refresh, and not when the component was
    // created.
    return dataOf(await this.clientService.getSummary(this.global().user.id));
  };

  protected openQRcode(): void {
    const { clientSettings, user } = this.global();
    // The custom code counts when the setting is on and the user has one; otherwise the user's id
    // is used. With the setting on, a code "A17" gives "A17", while a user 42 without a code gives
    // "42". `String` is needed because the dialog takes a text.
    const qrcodeString = String((clientSettings.is_custom_qrcode_enabled && user.custom_qr_code) || user.id);
    void this.dialogs.open(QrcodeGeneratorComponent, { qrcodeString });
  }
}
