import { Component, inject } from '@angular/core';
import { TrainerService } from '#core/data/trainer.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Trainer } from '#core/models/account/trainer';
import { Refused } from '#core/models/api-reply';
import { listState } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';

@Component({
  selector: 'app-trainer-chat-selection',
  imports: [Frame, List, ListRow, Row],
  template: `
    <app-frame title="Select a trainer">
      <app-list [load]="load" emptyText="No trainers found">
        <app-list-row
          *appRow="let trainer of trainers"
          isButton
          [title]="trainer.fullName"
          [lines]="[!!trainer.is_owner && 'Account Owner']"
          [person]="{
            photo: trainer.photo,
            first: trainer.first_name,
            last: trainer.last_name,
            color: trainer.avatar_color,
            isStaff: true,
          }"
          (open)="dialog.close({ selectedTrainerId: trainer.id })"
        />
      </app-list>
    </app-frame>
  `,
})
export class TrainerChatSelectionComponent {
  readonly dialog = inject<DialogRef<{ readonly selectedTrainerId: string }>>(DialogRef);

  private readonly trainerService = inject(TrainerService);
  protected readonly trainers = listState<Trainer>({ pageSize: 0 });
  protected readonly load = async () => {
    await this.trainerService.refreshStorage();
    const trainers = await this.trainerService.getAll();
    // Every business has its owner, so an empty list was a refusal.
    if (!trainers.length) throw new Refused();
    return trainers;
  };
}
