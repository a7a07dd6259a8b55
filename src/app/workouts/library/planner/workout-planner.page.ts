/*
 * Hosts the trainer's exercises, plans and programs in three tabs under one frame. The query
 * chooses the first tab, and from then on the tab bar writes the active one. The frame has a
 * single add button, whose meaning depends on the active tab: the page asks the widget in that tab
 * for it and passes label, icon and action on to the frame.
 */
import { Component, computed, inject, input, linkedSignal, viewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { ExerciseService } from '../../data/exercise.service';
import { WorkoutProgramsComponent } from '../../widgets/programs.widget';
import { WorkoutExercisesComponent } from '../exercises/exercises.widget';
import { AddButton } from './add-button';
import { WorkoutPlansCategoriesComponent } from './plan-categories.widget';

const WORKOUT_TABS = { EXERCISES: 'exercises', PLANS: 'plans', PROGRAMS: 'programs' } as const;

/**
 * The keys must equal the appPane names in the template and the values of the tab query, such as
 * the one in the home link of the category page.
 */
const TABS = [
  { key: WORKOUT_TABS.EXERCISES, title: 'Exercises' },
  { key: WORKOUT_TABS.PLANS, title: 'Plans' },
  { key: WORKOUT_TABS.PROGRAMS, title: 'Programs' },
];

/** The trainer's library: exercises, plans and programs. */
@Component({
  selector: 'app-workout-planner',
  imports: [Frame, Pane, Tabbed, WorkoutExercisesComponent, WorkoutPlansCategoriesComponent, WorkoutProgramsComponent],
  template: `
    @let button = addButton();
    <app-frame
      title="Workout Planner"
      home="/tabs/clients"
      [isScrolled]="false"
      [addLabel]="button?.label"
      [addIcon]="button?.icon ?? 'add-outline'"
      [isAddOff]="!!button?.isOff"
      (add)="button?.open()"
    >
      <app-tabbed [tabs]="TABS" [(active)]="activeTab">
        <ng-template appPane="exercises"><app-workout-exercises /></ng-template>
        <ng-template appPane="plans"><app-workout-plans-categories /></ng-template>
        <ng-template appPane="programs"><app-workout-programs /></ng-template>
      </app-tabbed>
    </app-frame>
  `,
})
export class WorkoutPlannerPage {
  /** From the query. */
  readonly tab = input<string>();

  /**
   * The widgets sit in templates, so these three queries are undefined until their pane is drawn.
   * Each read of them therefore uses an optional call or access.
   */
  private readonly exercises = viewChild(WorkoutExercisesComponent);
  private readonly plans = viewChild(WorkoutPlansCategoriesComponent);
  private readonly programs = viewChild(WorkoutProgramsComponent);
  protected readonly TABS = TABS;
  /**
   * A query of "plans" opens the plans; a missing or unknown one opens the exercises, since find
   * then yields nothing. A tab chosen by hand overrides this until the query changes.
   */
  protected readonly activeTab = linkedSignal<string>(
    () => TABS.find(({ key }) => key === this.tab())?.key ?? WORKOUT_TABS.EXERCISES,
  );
  protected readonly addButton = computed((): AddButton | undefined => {
    // A plain property on this widget, while the plans expose a signal that has to be called.
    if (this.activeTab() === WORKOUT_TABS.EXERCISES) return this.exercises()?.addButton;
    if (this.activeTab() === WORKOUT_TABS.PLANS) return this.plans()?.addButton();
    // This button exists before its widget does; a tap does nothing until the programs are drawn.
    return { label: 'Add program', open: () => this.programs()?.add() };
  });

  constructor() {
    // Starts with the page, whichever tab is opened first, and is not waited for here.
    inject(ExerciseService).preloadStaticData(true);
  }
}

export const WorkoutPlannerPageModule: Routes = [{ path: '', component: WorkoutPlannerPage }];
