import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { listState, LoadPage, rowsOf } from '#core/state/list-state';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { NamePipe } from '#core/ui/display/name.pipe';
import { EventService, Room } from '../data/event.service';
import { UpdateRoomComponent } from '../row/update-room.dialog';

/** The rooms of the business, which events take up. Who opens it reads them again when it has closed. */
@Component({
  selector: 'app-manage-room',
  imports: [Frame, IonButton, IonIcon, IonItem, IonLabel, List, NamePipe, Row],
  template: `
    <app-frame title="Manage rooms" addLabel="Add room" (add)="edit()">
      <app-list [load]="load" emptyText="No rooms yet">
        <ion-item *appRow="let room of list()" button [detail]="false" (click)="edit(room)">
          <ion-label><span [innerHTML]="room.name | name"></span></ion-label>
          <ion-button
            slot="end"
            fill="clear"
            color="medium"
            aria-label="Remove"
            (click)="remove(room); $event.stopPropagation()"
          >
            <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
          </ion-button>
        </ion-item>
      </app-list>
    </app-frame>
  `,
})
export class ManageRoomComponent {
  readonly rooms = input<readonly Room[]>([]);

  private readonly dialogs = inject(DialogService);
  private readonly eventService = inject(EventService);
  private readonly run = injectRun();
  /** What the opener has just loaded is not asked for again. Where that is nothing, it may have failed. */
  protected readonly list = computed(() =>
    listState<Room>({ items: this.rooms(), isInit: this.rooms().length > 0, pageSize: 0 }),
  );
  protected readonly load: LoadPage<Room> = async () => rowsOf(await this.eventService.getRoomShare());

  protected async edit(room?: Room): Promise<void> {
    if (await this.dialogs.open(UpdateRoomComponent, { room })) this.list().markStale();
  }

  protected async remove(room: Room): Promise<boolean> {
    return !!(await this.run({
      ask: { message: 'Are you sure you want to remove this room?' },
      // Loaded again after a refusal as well: the room may be gone already.
      removes: true,
      send: () => this.eventService.deleteRoom(room.id).finally(() => this.list().markStale()),
      done: 'Room successfully removed',
      refused: 'Cannot remove room',
    }));
  }
}
