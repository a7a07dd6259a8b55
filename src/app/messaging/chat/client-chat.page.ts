import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ChatService } from '#core/data/chat.service';
import { DialogService } from '#core/feedback/dialog.service';
import { NavParamsService } from '#core/page/nav-params.service';
import { Frame } from '#core/ui/layout/frame';
import { ChatView } from './chat-view.widget';
import { TrainerChatSelectionComponent } from './trainer-chat-selection.dialog';

/** A client's conversations. */
@Component({
  selector: 'app-client-chat-route',
  imports: [ChatView, Frame, IonButton, IonIcon],
  template: `
    <app-frame title="Chat" [back]="onBack" [isScrolled]="false">
      <ion-button end aria-label="Chat with a trainer" (click)="chooseTrainer(chat)"
        ><ion-icon slot="icon-only" name="people-outline" aria-hidden="true"
      /></ion-button>
      <app-chat-view #chat isInbox [identity]="chatService.getClientChatData" />
    </app-frame>
  `,
})
export class ClientChatPage {
  protected readonly chatService = inject(ChatService);
  private readonly dialogs = inject(DialogService);
  private readonly navParams = inject(NavParamsService);

  protected readonly onBack = () => this.navParams.backTo('/tabs/dashboard');

  protected async chooseTrainer(chat: ChatView): Promise<void> {
    const choice = await this.dialogs.open(TrainerChatSelectionComponent);
    // The server finds the owner by id too, and expects 0 for everybody.
    if (choice)
      await chat.select(() =>
        this.chatService.getClientChatData({ trainer_id: choice.selectedTrainerId, is_owner: 0 }),
      );
  }
}

export const ClientChatModule: Routes = [{ path: '', component: ClientChatPage }];
