/*
 * Shows the plans of the category named in the path. The frame's add button takes its label, its
 * off state and its action from the plan list's addButton signal, so the page keeps no state but
 * the id.
 */
import { Component, input } from '@angular/core';
import { Routes } from '@angular/router';
import { Frame } from '#core/ui/layout/frame';
import { WorkoutPlansComponent } from './plans.widget';

/** The plans of one category. */
@Component({
  selector: 'app-workout-plan-listing',
  imports: [Frame, WorkoutPlansComponent],
  template: `
    <app-frame
      title="Workout Planner"
      home="/workout-planner?tab=plans"
      [addLabel]="plans.addButton().label"
      [isAddOff]="!!plans.addButton().isOff"
      (add)="plans.addButton().open()"
    >
      <app-workout-plans #plans [catId]="id()" />
    </app-frame>
  `,
})
export class WorkoutPlanListingPage {
  /** From the path. */
  readonly id = input.required<string>();
}

export const WorkoutPlanListingPageModule: Routes = [{ path: '', component: WorkoutPlanListingPage }];
