/*
 * Edits the name of a room in a small form, for a new room and an existing one alike. The room
 * input decides which: without it the field starts empty and the request holds only a name, with
 * it the request also carries the id. Saving checks the name first, and the dialog closes only
 * after the request has succeeded.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { injectMarks } from '#core/ui/form/rules';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { EventService, Room } from '../data/event.service';

/** Adds or renames a room. Closes with true once it is saved. */
@Component({
  selector: 'app-update-room',
  imports: [Card, Field, Frame, TextDirective],
  template: `
    <app-frame [title]="room() ? 'Edit room' : 'Add room'" action="Save" (confirm)="save()">
      <app-card>
        <app-field label="Name" isRequired [isWrong]="marks.wrong().has('name')">
          <input [(text)]="name" />
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class UpdateRoomComponent {
  readonly room = input<Room>();
  readonly dialog = inject<DialogRef<true>>(DialogRef);

  private readonly eventService = inject(EventService);
  private readonly run = injectRun();
  /**
   * Starts as the name of the room and can be typed over, but a new room input replaces what was
   * typed.
   */
  protected readonly name = linkedSignal(() => this.room()?.name ?? '');
  protected readonly marks = injectMarks<Pick<Room, 'name'>>([
    { field: 'name', isBroken: ({ name }) => !name, message: 'Please enter name' },
  ]);

  protected async save(): Promise<void> {
    const name = this.name();
    if (!this.marks.check(() => ({ name: this.name() }))) return;
    const id = this.room()?.id;
    // Only a new room gets a key for once. A rename carries an id, while two sends of a new name
    // have nothing to tie them together.
    await this.run({
      once: !id && ['new room'],
      send: () => this.eventService.setRoom(id ? { id, name } : { name }),
      expect: 'success',
      done: 'Room has been updated!',
      refused: 'Unable to update room',
      // Runs after success, so a refused request leaves the dialog open with the typed name.
      next: () => this.dialog.close(true),
    });
  }
}
