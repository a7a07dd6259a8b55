/*
 * Puts up to three buttons in the head of a page and keeps the counts on them current. The badges
 * have two sources: the chat session pushes its unread list to a listener, while the message count
 * is loaded into shared state through keepFresh. On entry the header opens a chat session and asks
 * for the chat setting, side by side, without one waiting for the other. Destroying the header
 * ends the listener it holds.
 */
import { Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ChatService } from '#core/data/chat.service';
import { SettingService } from '#core/data/setting.service';
import { Trainer } from '#core/models/account/trainer';
import { keepFresh } from '#core/page/keep-fresh';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { NavParamsService } from '#core/page/nav-params.service';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { UserService } from '../data/user.service';

/**
 * Chat, messages and the signed-in person, at the end of the head of a main page:
 * `<app-frame title="Training" [hasBack]="false"><app-header-component end />…`.
 */
@Component({
  selector: 'app-header-component',
  imports: [AvatarRandomComponent, IonButton, IonIcon],
  template: `
    @if (isChatShown()) {
      <ion-button (click)="goToChat()">
        <ion-icon slot="icon-only" name="chatbubbles-outline" aria-hidden="true" />
        <span class="only-read">Chat</span>
        @if (unreadChats()) {
          <span class="badge">{{ unreadChats() }}</span>
        }
      </ion-button>
    }
    @if (isMessagingShown()) {
      <ion-button (click)="gotoMessaging()">
        <ion-icon slot="icon-only" name="mail-outline" aria-hidden="true" />
        <span class="only-read">Messages</span>
        @if (unread().setting; as count) {
          <span class="badge">{{ count }}</span>
        }
      </ion-button>
    }
    <ion-button aria-label="Settings" (click)="gotoProfile()">
      @if (state.globalState.user; as user) {
        <app-avatar-random-component
          slot="icon-only"
          [src]="user.photo"
          [first]="user.first"
          [last]="user.last"
          [color]="user.avatar_color"
          [size]="32"
        />
      }
    </ion-button>
  `,
  styles: `
    /* The picture ends where the cards below it do. */
    :host {
      display: flex;
      margin-inline-end: 6px;
    }

    ion-button {
      --overflow: visible;
      position: relative;
      width: var(--touch);
      color: var(--ink);
    }

    .badge {
      position: absolute;
      top: 3px;
      right: -8px;
      min-width: 18px;
      padding: 0 5px;
      color: #fff;
      font-size: 11px;
      font-weight: 700;
      line-height: 18px;
      background: var(--danger);
      border-radius: 9px;
    }
  `,
})
export class HeaderComponent extends RouteEnterPage {
  private readonly business = inject(BusinessService);
  private readonly chatService = inject(ChatService);
  private readonly navParams = inject(NavParamsService);
  private readonly settingService = inject(SettingService);
  private readonly userService = inject(UserService);
  protected readonly state = inject(StateService);
  private readonly storage = inject(StorageService);

  /** Hidden until the business is known to want it. */
  protected readonly isChatShown = signal(false);
  protected readonly unreadChats = signal(0);
  /**
   * The count belongs to the shared messaging state; the header keeps no copy of its own.
   */
  protected readonly unread = computed(() => this.state.messagingState.unread);
  /**
   * A client gets the button whatever the permissions say; outside the client app the business
   * rules decide. Staff whose permissions are empty therefore see no messages button.
   */
  protected readonly isMessagingShown = computed(
    () => this.storage.isClientApp() || this.business.trainerAllowed(Trainer.MESSAGING_PERMISSION),
  );

  /**
   * Holds the current subscription so that it can be ended together with the header. It is
   * undefined until a session has been opened, and stays so when none is created.
   */
  private readonly chatListener = signal<{ unsubscribe(): void } | undefined>(undefined);

  constructor() {
    super();
    // A missing answer counts as zero, for which the template leaves the badge out.
    const countUnread = async () => (await this.userService.getUnreadMessage()) ?? 0;
    keepFresh(
      this.unread,
      () => this.unread().load(countUnread),
      () => false,
    );
    // The signal is read at the time of destruction, so the listener that ends is the latest one,
    // not the one that was there when this callback was registered.
    inject(DestroyRef).onDestroy(() => this.chatListener()?.unsubscribe());
    // When the header is rendered after the navigation has ended, `ngOnEnter` is not called for this visit.
    if (!inject(Router).currentNavigation()) this.ngOnEnter();
  }

  /**
   * Neither call is awaited, so a slow chat session does not hold back the chat button, and the
   * setting does not hold back the unread count.
   */
  ngOnEnter(): void {
    void this.openChat();
    void this.checkChat();
  }

  /**
   * Clients have a chat page of their own. Which app this is gets looked up at the click, not when
   * the header is built.
   */
  protected readonly goToChat = () => this.navParams.open(this.storage.isClientApp() ? '/client-chat' : '/chat');
  protected readonly gotoMessaging = () => this.navParams.open('/messaging');
  protected readonly gotoProfile = () => this.navParams.open('/setting-menu');

  /** Each visit opens a session, which ends the one before and its listener. */
  private async openChat(): Promise<void> {
    const session = await this.chatService.createSession();
    // Without a session there is nothing to listen to, and the badge keeps the count it had, which
    // is 0 at first.
    if (!session) return;
    // The badge counts the entries of the unread list: three entries give 3, and an empty list
    // gives 0, which hides the badge.
    this.chatListener.set(session.unreads.onChange(({ length }) => this.unreadChats.set(length)));
  }

  private async checkChat(): Promise<void> {
    // The setting forbids chat, so it is negated: 1 hides the button, while an absent value shows
    // it. It is evaluated again on each entry, so a changed setting can take the button away or
    // bring it back.
    this.isChatShown.set(!(await this.settingService.getSetting(['disable_chat'])).disable_chat);
  }
}
