/*
 * Takes an event and a client app flag as inputs, with an empty template.
 */
import { Component, input } from '@angular/core';
import { Event } from '../../../core/models/event';

@Component({ selector: 'app-event-notes-component', template: '' })
export class EventNotesComponent {
  readonly event = input.required<Event>();
  readonly isClientApp = input(false);
}
