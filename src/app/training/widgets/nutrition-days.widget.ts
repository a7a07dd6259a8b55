import { Component, computed, inject, input, output } from '@angular/core';
import { ClockService } from '#core/data/clock.service';
import { formatDay } from '#core/format/day';
import { Raw } from '#core/models/record';
import { ApiReply } from '#core/models/api-reply';
import { listState, rowsOf } from '#core/state/list-state';
import { ListRow } from '#core/ui/display/list-row';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { inDayOrder, injectByDay } from '#workouts/data/training-days';
import { AssignedNutrition, toAssignedNutrition } from '../data/assigned-nutrition';

/** A client's upcoming or past nutrition plans by day, oldest first. One answer holds both. */
@Component({
  selector: 'app-nutrition-days',
  imports: [List, ListRow, Row],
  template: `
    <app-list
      [load]="load"
      [show]="isInTab()"
      [arrange]="inDayOrder"
      [groupBy]="dayOf"
      [groupTitle]="titleOf"
      [groupBadge]="byDay.badge"
      [placeholders]="3"
      [emptyText]="emptyText()"
      emptyImage="assets/img/client_nutritions_empty.svg"
    >
      <app-list-row
        *appRow="let plan of nutritions"
        icon="restaurant-outline"
        isButton
        [title]="plan.name"
        (open)="open.emit(plan)"
      />
    </app-list>
  `,
})
export class NutritionDays {
  readonly fetch = input.required<() => Promise<ApiReply<readonly Raw[]> | undefined>>();
  readonly tab = input.required<string>();
  readonly emptyText = input.required<string>();
  readonly dayPattern = input('dd MMM, yyyy (EEEE)');
  readonly open = output<AssignedNutrition>();

  /** A plan comes on many days, so its id is no key; nor is an assignment's promised to be one. */
  readonly nutritions = listState<AssignedNutrition>({
    pageSize: 0,
    keyOf: ({ nutrition_assign_id, day }) => (nutrition_assign_id ? `${nutrition_assign_id} ${day}` : ''),
  });

  private readonly clock = inject(ClockService);
  protected readonly byDay = injectByDay();
  protected readonly inDayOrder = inDayOrder<AssignedNutrition>;
  protected readonly load = async () => rowsOf(await this.fetch()()).map(toAssignedNutrition);
  protected readonly dayOf = ({ day }: AssignedNutrition) => day || '-';
  protected readonly titleOf = (day: string) => formatDay(day, this.dayPattern()) || '-';
  protected readonly isInTab = computed(() => {
    const isUpcoming = this.tab() === 'upcoming';
    const today = this.clock.today();
    return ({ day }: AssignedNutrition) => day >= today === isUpcoming;
  });
}
