import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { ChatService } from '#core/data/chat.service';
import { DialogService } from '#core/feedback/dialog.service';
import { NavParamsService } from '#core/page/nav-params.service';
import { Frame } from '#core/ui/layout/frame';
import { ChatView } from './chat-view.widget';
import { ClientChatSelectionComponent } from './client-chat-selection.dialog';

/** A trainer's conversations. */
@Component({
  selector: 'app-trainer-chat',
  imports: [ChatView, Frame, IonButton, IonIcon],
  template: `
    <app-frame title="Chat" [back]="onBack" [isScrolled]="false">
      <ion-button end aria-label="Chat with a client" (click)="chooseClient(chat)"
        ><ion-icon slot="icon-only" name="add-outline" aria-hidden="true"
      /></ion-button>
      <app-chat-view #chat isInbox [identity]="chatService.getTrainerChatData" />
    </app-frame>
  `,
})
export class TrainerChatPage {
  protected readonly chatService = inject(ChatService);
  private readonly dialogs = inject(DialogService);
  private readonly navParams = inject(NavParamsService);

  protected readonly onBack = () => this.navParams.backTo('/tabs/dashboard');

  protected async chooseClient(chat: ChatView): Promise<void> {
    const choice = await this.dialogs.open(ClientChatSelectionComponent);
    if (choice) await chat.select(() => this.chatService.getTrainerChatDataByClientId(choice.selectedClient));
  }
}

export const TrainerChatModule: Routes = [{ path: '', component: TrainerChatPage }];
