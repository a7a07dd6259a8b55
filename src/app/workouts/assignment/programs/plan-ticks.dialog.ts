import { Component, computed, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { Tick } from '#core/ui/form/tick';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Search } from '#core/ui/lists/search';
import { PlanCategory } from '../assign/plan-categories.widget';
import { findPlans } from '../assign/plan-search';

/** Ticks the plans of one category. The ids of other categories pass through. */
@Component({
  selector: 'app-workout-plan-list-modal',
  imports: [Card, Face, Frame, IonButton, IonIcon, Search, Tick],
  template: `
    <app-frame [title]="category().name" [back]="finish">
      <ion-button end aria-label="Done" (click)="finish()"
        ><ion-icon slot="icon-only" name="checkmark-outline" aria-hidden="true"
      /></ion-button>
      <app-search below placeholder="Enter search text" [(text)]="search" />
      @if (plans().length) {
        <app-card>
          @for (plan of plans(); track plan.id) {
            <app-tick [label]="plan.name" [checked]="ticks()[plan.id]" (checkedChange)="tick(plan.id, $event)" />
          }
        </app-card>
      } @else {
        <app-face image="assets/img/client_workouts_empty.svg" text="No workouts found" />
      }
    </app-frame>
  `,
})
export class WorkoutPlanListModalComponent {
  readonly category = input.required<PlanCategory>();
  readonly selectedIds = input<readonly string[]>([]);
  readonly dialog = inject<DialogRef<{ readonly selectionIds: readonly string[] }>>(DialogRef);

  protected readonly search = signal('');
  /** False for a plan that was unticked here, nothing for one that was never ticked. */
  protected readonly ticks = linkedSignal<Readonly<Record<string, boolean>>>(() =>
    Object.fromEntries(this.selectedIds().map((id) => [id, true])),
  );
  /** First those unticked here, then the ticked ones. Sorted only on a search, so that no row jumps on a tap. */
  protected readonly plans = computed(() => {
    const ticks = untracked(this.ticks);
    return findPlans(this.category().workouts, this.search(), (id) => Number(ticks[id] ?? 2));
  });

  protected readonly finish = () =>
    this.dialog.close({ selectionIds: Object.keys(this.ticks()).filter((id) => this.ticks()[id]) });

  protected tick(id: string, isOn: boolean): void {
    this.ticks.update((ticks) => ({ ...ticks, [id]: isOn }));
  }
}
