import {
  booleanAttribute,
  Component,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ChatService } from '#core/data/chat.service';
import { ChatBox } from '#core/data/talk';
import { LoaderService } from '#core/feedback/loader.service';
import { injectRun } from '#core/feedback/run';
import { ChatIdentity } from '#core/models/messaging/chat';
import { onEnter } from '#core/page/on-enter';
import { ApiReply, content } from '#core/models/api-reply';
import { Face } from '#core/ui/layout/face';

type AskIdentity = () => Promise<ApiReply<ChatIdentity> | undefined>;

/** Fills its page with the provider's inbox or chat box, built anew on every visit. */
@Component({
  selector: 'app-chat-view',
  imports: [Face, IonButton],
  template: `
    @if (isFailed()) {
      <app-face image="assets/img/list_failed.svg" text="The chat is not available">
        <ion-button fill="outline" (click)="retry()">Try again</ion-button>
      </app-face>
    }
    <div #block [hidden]="isFailed()"></div>
  `,
  styles: `
    :host,
    div:not([hidden]) {
      display: block;
      height: 100%;
    }

    /* The column of the other pages. */
    div {
      max-width: 712px;
      margin: 0 auto;
    }
  `,
})
export class ChatView {
  readonly identity = input.required<AskIdentity>();
  readonly isInbox = input(false, { transform: booleanAttribute });

  private readonly chatService = inject(ChatService);
  private readonly loader = inject(LoaderService);
  private readonly run = injectRun();
  private readonly block = viewChild.required<ElementRef<HTMLElement>>('block');
  private readonly view = signal<ChatBox | undefined>(undefined);
  private readonly visit = signal(0);
  protected readonly isFailed = signal(false);

  constructor() {
    // The first visit is the effect's first run, when the inputs are set.
    let isShown = false;
    onEnter(() => isShown && this.retry());
    effect((onCleanup) => {
      this.visit();
      isShown = true;
      const ending = new AbortController();
      onCleanup(() => ending.abort());
      // The provider may never get ready, and the busy layer must not outlive the page.
      const ended = new Promise((resolve) => ending.signal.addEventListener('abort', resolve));
      untracked(() => void this.loader.hold(() => Promise.race([this.build(ending.signal), ended])));
    });
  }

  /** Shows the conversation with the receiver of this identity. */
  async select(ask: AskIdentity): Promise<void> {
    const view = this.view();
    const identity = view && (await this.run.load(ask, content));
    const conversation = identity && (await this.chatService.getConversation(identity));
    if (conversation) view.select(conversation);
  }

  protected retry(): void {
    this.visit.update((count) => count + 1);
  }

  private async build(ended: AbortSignal): Promise<void> {
    this.view.set(undefined);
    this.isFailed.set(false);
    const identity = await this.run.load(this.identity(), content);
    const view =
      identity &&
      (await this.mount(identity, ended).catch((error: unknown) => console.warn('The chat did not open', error)));
    if (ended.aborted) return;
    if (view) this.view.set(view);
    else this.isFailed.set(true);
  }

  private async mount(identity: ChatIdentity, ended: AbortSignal): Promise<ChatBox | undefined> {
    const view = await this.chatService.createInboxOrChatBox(identity, { inbox: this.isInbox(), signal: ended });
    if (view && 'setFeedFilter' in view) view.setFeedFilter({ custom: { archived: ['!=', 'true'] } });
    await view?.mount(this.block().nativeElement);
    return view;
  }
}
