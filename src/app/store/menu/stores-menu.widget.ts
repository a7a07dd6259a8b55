import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { StoreTrip } from '#bookings/data/store-trip';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { StateService } from '#core/state/state.service';
import { Face } from '#core/ui/layout/face';
import { Link, LinkMenu } from '#core/ui/layout/link-menu';
import { keepFresh } from '#core/page/keep-fresh';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { UserService } from '#session/data/user.service';
import { KIND_KEYS, STORE_KINDS } from '../data/store-kinds';
import { kindsOf } from '../data/store-offer';
import { StoreService } from '../data/store.service';

/** The kinds of item that the business sells. */
@Component({
  selector: 'app-stores-menu-component',
  imports: [Face, IonButton, LinkMenu, ReloadFailed],
  template: `
    @let store = slice();
    @if (!store.isInit && store.isFailed) {
      <app-face image="assets/img/list_failed.svg" [text]="store.failure">
        <ion-button fill="outline" (click)="reload()">Try again</ion-button>
      </app-face>
    } @else if (!store.isInit) {
      <app-link-menu inert [links]="placeholders()" />
    } @else if (store.isReloadFailed) {
      <app-reload-failed [text]="store.failure" (again)="reload()" />
    }
    @if (trip() && (store.setting.noStoreAvailable || isSubClient())) {
      <app-face image="assets/img/client_memberships_empty.svg" text="Your PT has not enabled online payments" />
    }
    @if (store.isInit && !store.setting.noStoreAvailable) {
      @if (!links().length) {
        <app-face image="assets/img/client_products_empty.svg" text="This store is empty" />
      } @else if (!isSubClient()) {
        <app-link-menu [links]="links()" />
      }
    }
  `,
})
export class StoresMenuComponent extends RouteEnterPage {
  /** The booking that the client wants to pay for. */
  readonly trip = input<StoreTrip>();

  private readonly state = inject(StateService);
  private readonly storeService = inject(StoreService);
  private readonly userService = inject(UserService);

  protected readonly slice = computed(() => this.state.storeState);
  protected readonly isSubClient = computed(() => !!this.state.globalState.user.parent_family_account_id);
  protected readonly placeholders = computed(() =>
    KIND_KEYS.map((key): Link => {
      const { plural } = STORE_KINDS[key];
      return { label: plural, picture: key, when: !this.trip() || key !== 'product', open: () => undefined };
    }),
  );
  protected readonly links = computed(() =>
    kindsOf(this.slice().setting, this.trip()).map(({ key, count }): Link => ({
      label: STORE_KINDS[key].plural,
      picture: key,
      note: `${count} available`,
      open: () => this.storeService.getStoreCategories({ type: key, trip: this.trip() }),
    })),
  );

  protected readonly reload = (isPulled = false) => {
    const slice = this.slice();
    if (isPulled) for (const key of KIND_KEYS) slice[key].expire();
    return slice.load(() => this.storeService.getClientData());
  };

  constructor() {
    super();
    keepFresh(this.slice, this.reload);
  }

  ngOnEnter(): void {
    void this.userService.getClientSettings();
  }
}
