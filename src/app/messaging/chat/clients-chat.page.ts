import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { ChatService } from '#core/data/chat.service';
import { injectManagedClient } from '#core/data/managed-client';
import { Frame } from '#core/ui/layout/frame';
import { ChatView } from './chat-view.widget';

/** A trainer's conversation with the managed client. */
@Component({
  selector: 'app-client-chat',
  imports: [ChatView, Frame],
  template: `
    <app-frame title="Chat" [subTitle]="managed.name()" home="/tabs/clients" [isScrolled]="false">
      <app-chat-view [identity]="identity" />
    </app-frame>
  `,
})
export class ClientsChatPage {
  private readonly chatService = inject(ChatService);
  protected readonly managed = injectManagedClient();
  protected readonly identity = () => this.chatService.getTrainerChatDataByClientId(this.managed.id());
}

export const ChatModule: Routes = [{ path: '', component: ClientsChatPage }];
