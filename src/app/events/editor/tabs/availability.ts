/*
 * Takes an availability window, the trainers and the names of fields in error as inputs, and
 * renders nothing, as its template is empty.
 */
import { Component, input } from '@angular/core';
import { Timeslot } from '../../../core/models/timeslot';
import { Trainer } from '../../../core/models/trainer';

@Component({ selector: 'app-event-availability-component', template: '' })
export class EventAvailabilityComponent {
  readonly timeslot = input.required<Timeslot>();
  readonly trainers = input.required<readonly Trainer[]>();
  readonly errorFields = input<ReadonlySet<string>>(new Set());
}
