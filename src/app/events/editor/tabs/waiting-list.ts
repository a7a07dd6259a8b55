/*
 * Draws nothing: the component takes an event and its clients as required inputs, and openClient
 * resolves at once without effect.
 */
import { Component, input } from '@angular/core';
import { Client } from '../../../core/models/client';
import { EventForm } from '../event-form';

@Component({ selector: 'app-event-waiting-list-component', template: '' })
export class EventWaitingListComponent {
  readonly event = input.required<EventForm>();
  readonly clients = input.required<readonly Client[]>();

  async openClient(): Promise<void> {}
}
