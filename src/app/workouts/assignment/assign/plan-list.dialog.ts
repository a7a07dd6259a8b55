import { Component, computed, inject, input, signal } from '@angular/core';
import { DialogRef } from '#core/feedback/dialog.service';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { Face } from '#core/ui/layout/face';
import { Frame } from '#core/ui/layout/frame';
import { Search } from '#core/ui/lists/search';
import { PlanCategory, PlanName } from './plan-categories.widget';
import { findPlans } from './plan-search';

/** Chooses one plan of a category. */
@Component({
  selector: 'app-plain-list-modal',
  imports: [Card, Face, Frame, ListRow, Search],
  template: `
    <app-frame [title]="category().name">
      <app-search below placeholder="Enter search text" [text]="search() ?? ''" (textChange)="search.set($event)" />
      @if (plans().length) {
        <app-card>
          @for (plan of plans(); track plan.id) {
            <app-list-row
              isButton
              [title]="plan.name"
              [isChosen]="plan.id === selectedId()"
              (open)="dialog.close({ selected: plan })"
            />
          }
        </app-card>
      } @else {
        <app-face image="assets/img/client_workouts_empty.svg" text="No workouts found" />
      }
    </app-frame>
  `,
})
export class PlainListModalComponent {
  readonly category = input.required<PlanCategory>();
  readonly selectedId = input('');
  readonly dialog = inject<DialogRef<{ readonly selected: PlanName }>>(DialogRef);

  protected readonly search = signal<string | undefined>(undefined);
  /** The chosen plan comes first until the user searches for another one. */
  protected readonly plans = computed(() => {
    const search = this.search();
    const chosenRank = search === undefined ? -1 : 1;
    return findPlans(this.category().workouts, search ?? '', (id) => (id === this.selectedId() ? chosenRank : 0));
  });
}
