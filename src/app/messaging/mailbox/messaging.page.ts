import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { ClientService } from '#core/data/client.service';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { Message } from '#core/models/messaging/message';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { content, judge } from '#core/models/api-reply';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { List } from '#core/ui/lists/list';
import { Placeholder } from '#core/ui/lists/placeholder';
import { Row } from '#core/ui/lists/row.directive';
import { Search } from '#core/ui/lists/search';
import { injectLoadRecipients } from '../data/load-recipients';
import { MessageDetails, MessageService } from '../data/message.service';
import { NewMessageComponent } from '../widgets/new-message.dialog';
import { MessageDetailsComponent } from './message-details.dialog';
import { MessageItemComponent } from './message-item.widget';
import { pagingKeys } from './message-rules';
import { NewMessageToTrainerComponent } from './new-message-to-trainer.dialog';

/** The mailbox of a trainer or a client. */
@Component({
  selector: 'app-messaging',
  imports: [Frame, IonButton, IonIcon, IonSpinner, List, MessageItemComponent, Pane, Placeholder, Row, Search, Tabbed],
  template: `
    <app-frame title="Messaging" [back]="onBack" [isScrolled]="false" addLabel="New message" (add)="onNewMessage()">
      @if (!isClient) {
        <ion-button end (click)="openClientFilter()">
          <ion-icon slot="icon-only" name="funnel-outline" aria-hidden="true" />
          <span class="only-read">Filter</span>
          @if (mailbox.filterId) {
            <span class="count">1</span>
          }
        </ion-button>
      }
      <app-search below [debounce]="500" [(text)]="searchStr" />
      <app-tabbed [tabs]="MESSAGE_TABS" [active]="mailbox.activeTab" (activeChange)="show($event)">
        @for (tab of MESSAGE_TABS; track tab.key) {
          <ng-template [appPane]="tab.key">
            <app-list
              [load]="tab.load"
              [query]="filters()"
              moreText="Loading more messages..."
              [emptyText]="tab.emptyText"
              emptyImage="assets/img/message_empty.svg"
            >
              <app-message-item
                *appRow="let message of mailbox[tab.key]"
                [message]="message"
                [photo]="photoOf(message)"
                [hideDot]="tab.key === 'sent'"
                (getOne)="getOne($event)"
              />
              <div loading>
                @if (searchStr()) {
                  <p class="searching text-soft" role="status">
                    <ion-spinner name="crescent" aria-hidden="true" />Searching message...
                  </p>
                } @else {
                  <app-placeholder [rows]="6" />
                }
              </div>
            </app-list>
          </ng-template>
        }
      </app-tabbed>
    </app-frame>
  `,
  styles: `
    .searching {
      display: grid;
      gap: var(--space-2);
      justify-items: center;
      padding: var(--space-4);
    }
  `,
})
export class MessagingPage extends RouteEnterPage {
  private readonly clientService = inject(ClientService);
  private readonly dialogs = inject(DialogService);
  private readonly loadRecipients = injectLoadRecipients();
  private readonly messageService = inject(MessageService);
  private readonly navParams = inject(NavParamsService);
  private readonly pick = injectPickClients();
  private readonly run = injectRun();
  private readonly clients = signal<readonly Client[]>([]);

  protected readonly isClient = inject(StorageService).isClientApp();
  protected readonly mailbox = inject(StateService).messagingState;
  protected readonly searchStr = signal('');
  protected readonly filters = computed(() => ({
    client_id: this.mailbox.filterId,
    query: this.searchStr().trim(),
  }));

  private readonly loadFrom =
    (type: string): LoadPage<Message> =>
    async ({ before }) => {
      const keys = pagingKeys(type, before as readonly Message[]);
      return rowsOf(await this.messageService.getList(type, { ...this.filters(), ...keys })).map(
        (row) => new Message(row),
      );
    };
  protected readonly MESSAGE_TABS = [
    {
      key: Message.INBOX_TYPE,
      title: 'Inbox',
      emptyText: 'No messages in your inbox',
      load: this.loadFrom(Message.INBOX_TYPE),
    },
    {
      key: Message.SENT_TYPE,
      title: 'Sent',
      emptyText: 'No messages in your sent',
      load: this.loadFrom(Message.SENT_TYPE),
    },
  ] as const;
  private readonly slice = computed(() =>
    this.mailbox.activeTab === Message.SENT_TYPE ? this.mailbox.sent : this.mailbox.inbox,
  );
  protected readonly photoOf = ({ client_id }: Message) => this.clientService.getPhotoById(this.clients(), client_id);
  protected readonly onBack = () => this.navParams.backTo('/tabs/dashboard');

  ngOnEnter(): void {
    if (!this.isClient) void this.clientService.getAll().then((clients) => this.clients.set(clients));
  }

  protected show(tab: string): void {
    this.mailbox.activeTab = tab;
    this.slice().expire();
  }

  protected async openClientFilter(): Promise<void> {
    const choice = await this.pick.one(this.mailbox.filterId, { isShowSelectAll: true });
    if (choice) this.mailbox.filterId = choice.selectedId || null;
  }

  protected async getOne(message: Message): Promise<void> {
    await this.run({
      send: async () => {
        const reply = await this.messageService.getOneMessage(message);
        // It may be gone, as with its client: the list tells, and loads again.
        if (judge(reply, content).is === 'refused') await this.slice().renew(message);
        return reply;
      },
      expect: content,
      done: null,
      refused: (error) => error || DEFAULT_ERROR_MESSAGE,
      lost: DEFAULT_ERROR_MESSAGE,
      stale: message.is_read ? [] : [this.mailbox.unread],
      next: (details) => this.showDetails(message, details),
    });
  }

  protected async onNewMessage(): Promise<void> {
    const sent = await (this.isClient ? this.dialogs.open(NewMessageToTrainerComponent) : this.writeToClients());
    if (sent) this.mailbox.activeTab = Message.SENT_TYPE;
  }

  private async writeToClients() {
    const clients = await this.loadRecipients();
    return clients && this.dialogs.open(NewMessageComponent, { clients });
  }

  private async showDetails(message: Message, details: MessageDetails): Promise<void> {
    const result = await this.dialogs.open(MessageDetailsComponent, { message, details, photo: this.photoOf(message) });
    if (!result?.isUpdate) return;
    this.slice().markStale();
    if (result.isNewMessage) this.mailbox.activeTab = Message.SENT_TYPE;
    if (result.sessionApproved) await this.navParams.open('/event', { sessionApproved: result.sessionApproved });
  }
}

export const MessagingPageModule: Routes = [{ path: '', component: MessagingPage }];
