import { Component, inject, input, output } from '@angular/core';
import { ServiceCategory, ServiceCateService } from '#core/data/service-cate.service';
import { Workout } from '#core/models/training/workout';
import { listState, rowsOf } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { WorkoutService } from '../../data/workout.service';

export type PlanName = Pick<Workout, 'id' | 'name'>;

export interface PlanCategory {
  readonly id: string;
  readonly name: string;
  readonly workouts: readonly PlanName[];
}

const OTHERS = { id: 'others', name: 'Others' };

/** The categories of the library with their plans, each saying how many of them are chosen. */
@Component({
  selector: 'app-plan-categories',
  imports: [List, ListRow, Row],
  template: `
    <app-list [load]="load" [placeholders]="8" emptyText="No workouts found">
      <app-list-row
        *appRow="let category of categories"
        isButton
        [title]="category.name"
        [lines]="[countText(category)]"
        (open)="open.emit(category)"
      />
    </app-list>
  `,
})
export class PlanCategories {
  readonly selectedIds = input.required<readonly string[]>();
  readonly open = output<PlanCategory>();

  private readonly categoryService = inject(ServiceCateService);
  private readonly workoutService = inject(WorkoutService);
  protected readonly categories = listState<PlanCategory>({ pageSize: 0 });

  protected readonly load = async () => {
    const known: readonly (ServiceCategory & { readonly order?: unknown })[] = rowsOf(
      await this.categoryService.getAll('workout'),
    );
    const ordered = known.toSorted((a, b) => Number(a.order ?? 0) - Number(b.order ?? 0));
    return Promise.all(
      [...ordered, OTHERS].map(async (category) => {
        const plans = await this.workoutService.getWorkoutsInCategory(category === OTHERS ? null : category.id);
        return { ...category, workouts: rowsOf(plans).map((plan) => new Workout({ ...plan, id: String(plan['id']) })) };
      }),
    );
  };

  protected countText({ workouts }: PlanCategory): string {
    const { length } = workouts.filter(({ id }) => this.selectedIds().includes(id));
    return length ? `Selected workouts: ${length}` : '';
  }
}
