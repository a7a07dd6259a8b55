/*
 * Declares the inputs and the dialog handle of a component with an empty template. The handle is
 * typed to close with a list of client choices, though nothing here closes it.
 */
import { Component, inject, input } from '@angular/core';
import { ClientSpecify } from '../../../calendar/data/event.service';
import { DialogRef } from '../../../core/feedback/dialog.service';
import { Client } from '../../../core/models/client';
import { EventForm } from '../event-form';

@Component({ selector: 'app-event-specify-service-modal-component', template: '' })
export class EventSpecifyServiceModalComponent {
  readonly event = input.required<EventForm>();
  readonly clients = input.required<readonly Client[]>();
  readonly dialog = inject<DialogRef<readonly ClientSpecify[]>>(DialogRef);
}
