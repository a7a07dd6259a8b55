import { Component, input } from '@angular/core';
import { EventForm } from '../event-form';

@Component({ selector: 'app-event-workout-component', template: '' })
export class EventWorkoutComponent {
  readonly event = input.required<EventForm>();

  async openWorkout(): Promise<void> {}
}
