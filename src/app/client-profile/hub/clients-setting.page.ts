/*
 * The start page of a client's profile, which gathers what the header and the link menu need. The
 * links are computed from the user, the client and a context of settings, and hubLinks decides on
 * each of them. The constructor sets up the work that follows the managed client: remembering the
 * list tab and loading the family that the name block shows. Each entry to the page asks again for
 * the user, the kiosk settings and the chat setting.
 */
import { Component, computed, effect, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ClientFamilyService } from '#clients/data/client-family.service';
import { AvatarHeaderComponent } from '#clients/widgets/avatar-header.widget';
import { ClientService } from '#core/data/client.service';
import { SettingService } from '#core/data/setting.service';
import { injectRun } from '#core/feedback/run';
import { Setting } from '#core/models/settings/setting';
import { Client } from '#core/models/clients/client';
import { KioskSettings } from '#core/models/clients/kiosk-settings';
import { injectManagedClient } from '#core/data/managed-client';
import { keepFresh } from '#core/page/keep-fresh';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { BusinessService } from '#core/rules/business.service';
import { rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { Frame } from '#core/ui/layout/frame';
import { LinkMenu } from '#core/ui/layout/link-menu';
import { UserService } from '#session/data/user.service';
import { hubLinks } from './hub-links';
import { NameBlock } from './name-block.widget';

/** The managed client's profile, with links to everything about the client. */
@Component({
  selector: 'app-clients-setting',
  imports: [AvatarHeaderComponent, Frame, IonButton, IonIcon, LinkMenu, NameBlock],
  template: `
    <app-frame
      title="Profile"
      isDanger
      [action]="isInactive() ? 'Delete' : undefined"
      [back]="onBack"
      (confirm)="clientService.onDelete(managed.id())"
    >
      <ion-button end aria-label="Edit" (click)="onEdit()">
        <ion-icon slot="icon-only" name="create-outline" aria-hidden="true" />
      </ion-button>
      @if (!disableChat()) {
        <ion-button class="chat" shape="round" aria-label="Chat" (click)="navParams.open('/clients-chat')">
          <ion-icon slot="icon-only" name="chatbubbles-outline" aria-hidden="true" />
        </ion-button>
      }
      <ng-template #name><app-name-block /></ng-template>
      <app-avatar-header [currentClient]="managed.client()" [nameRef]="name" />
      <app-link-menu [links]="links()" />
    </app-frame>
  `,
  styles: `
    .chat {
      position: absolute;
      top: var(--space-4);
      right: var(--gutter);
      width: var(--touch);
      height: var(--touch);
      margin: 0;
    }
  `,
})
export class ClientsSettingPage extends RouteEnterPage {
  private readonly business = inject(BusinessService);
  private readonly familyService = inject(ClientFamilyService);
  private readonly run = injectRun();
  private readonly settingService = inject(SettingService);
  private readonly state = inject(StateService);
  private readonly userService = inject(UserService);
  protected readonly clientService = inject(ClientService);
  protected readonly managed = injectManagedClient();
  protected readonly navParams = inject(NavParamsService);

  /**
   * Starts as true so that the chat button stays away until the setting says otherwise, and also
   * if the request fails.
   */
  protected readonly disableChat = signal(true);
  /**
   * Decides whether the frame offers Delete at all: for other statuses its action is undefined.
   */
  protected readonly isInactive = computed(() => this.managed.client().status === Client.INACTIVE_STATUS);
  /** The client's tab in the clients list. Family members can have a status without one. */
  private readonly tab = computed(
    () => Client.STATUS_ARRAY.find(({ key }) => key === this.managed.client().status)?.key ?? Client.ACTIVE_STATUS,
  );
  /**
   * Passes both kiosk facts without weighing them up, since which of them counts depends on the
   * user and is settled in isAllowKioskMode.
   */
  protected readonly links = computed(() =>
    hubLinks(this.state.globalState.user, this.managed.client(), {
      isKioskBrand: this.business.isAllowKioskMode(this.state.brand.name),
      isKioskEnabled: this.state.globalState.mobileKioskSettings.enabled,
      enableVaccineVerified: this.managed.slices().enableVaccineVerified,
      // Wrapped in an arrow function so that this is still the page when the menu calls it.
      goToAssessments: () => this.goToAssessments(),
    }),
  );

  constructor() {
    super();
    // Whichever way the user leaves, the clients list then shows this tab.
    effect(() => (this.managed.slices().activeTab = this.tab()));
    // A function and not a stored slice, because the managed client can be switched while the page
    // is open. Each call then reaches the family slice of the current client.
    const family = () => this.managed.slices().family;
    // The name block only reads this slice. Without the load here it would keep showing its
    // skeleton.
    keepFresh(
      family,
      () => family().load(async () => rowsOf(await this.familyService.getFamilyAccounts(this.managed.id()))),
      () => false,
    );
  }

  /**
   * None of the three is awaited, so the page shows what the state already holds and the answers
   * may come in any order.
   */
  ngOnEnter(): void {
    void this.userService.getUserLogined();
    this.getMobileKioskSettings();
    this.checkChatSettings();
  }

  /**
   * Sends the tab and not the client's own status. A status that is missing from STATUS_ARRAY
   * leads to the active tab instead of one that doesn't exist.
   */
  protected readonly onBack = () => this.navParams.backTo('/clients-list', { status: this.tab() });

  protected onEdit(): void {
    void this.navParams.open('/clients-details', { client: this.managed.client() });
  }

  /**
   * The link needs a function and not just a path, because it passes the client along and tells
   * the assessments page where to return to. The client goes in the second argument of open and
   * the query parameters in the third.
   */
  private goToAssessments(): void {
    const queryParams = { returnUrl: 'clients-setting' };
    void this.navParams.open('/client-assessments', { client: this.managed.client() }, { queryParams });
  }

  /**
   * The user didn't ask for this request, so run gets null in place of each message. After a
   * failure the previous kiosk settings stay in the global state, and the Onsite Check-In link
   * goes by those.
   */
  private getMobileKioskSettings(): void {
    void this.run({
      send: () => this.userService.getMobileKioskSettings(),
      busy: null,
      done: null,
      refused: null,
      lost: null,
      // Replaces the whole settings object, which links reads for isKioskEnabled. The void keeps
      // the assigned value from becoming the handler's result.
      then: (record) => void (this.state.globalState.mobileKioskSettings = new KioskSettings(record)),
    });
  }

  /**
   * Runs without messages like the kiosk request. If it fails, disableChat keeps its last value,
   * which on the first entry means no chat button.
   */
  private checkChatSettings(): void {
    void this.run({
      send: () => this.settingService.requestSetting(['disable_chat']),
      busy: null,
      done: null,
      refused: null,
      lost: null,
      // The raw record goes through Setting first, so the signal gets the model's disable_chat and
      // not the value as it was sent.
      next: (record) => this.disableChat.set(new Setting(record).disable_chat),
    });
  }
}

export const ClientsSettingPageModule: Routes = [{ path: '', component: ClientsSettingPage }];
