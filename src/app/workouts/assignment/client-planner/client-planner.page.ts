import { Component, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogService } from '#core/feedback/dialog.service';
import { Workout } from '#core/models/training/workout';
import { StorageService } from '#core/storage/storage.service';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { UserService } from '#session/data/user.service';
import { AssignedWorkout, isRecorded, WORKOUT_TABS } from '../../data/assigned-workouts';
import { SortOrder } from '../../data/training-days';
import { WorkoutRecordComponent } from '../../widgets/legacy-record.dialog';
import { injectOpenPreview } from '../../widgets/open-preview';
import { WorkoutListComponent } from '../../widgets/workout-list.widget';

/** A client's own workouts: upcoming, past and unscheduled. */
@Component({
  selector: 'app-client-workout-planner',
  imports: [Frame, IonButton, IonIcon, Pane, Tabbed, WorkoutListComponent],
  template: `
    <app-frame title="Workout Plans" [isScrolled]="false">
      <ion-button
        end
        [attr.aria-label]="sortOrder() === 'asc' ? 'Show latest first' : 'Show earliest first'"
        (click)="onChangeSort()"
      >
        <ion-icon
          slot="icon-only"
          [name]="sortOrder() === 'asc' ? 'arrow-down-outline' : 'arrow-up-outline'"
          aria-hidden="true"
        />
      </ion-button>
      <app-tabbed [tabs]="WORKOUT_TABS" [(active)]="activeWorkoutTab">
        @for (tab of WORKOUT_TABS; track tab.key) {
          <ng-template [appPane]="tab.key">
            <app-workout-list
              #list
              [workoutType]="tab.key"
              [clientId]="clientId"
              [sortOrder]="sortOrder()"
              (openWorkoutPreview)="openWorkoutPreview($event, list)"
            />
          </ng-template>
        }
      </app-tabbed>
    </app-frame>
  `,
})
export class ClientWorkoutPlannerPage {
  private readonly dialogs = inject(DialogService);
  private readonly openPreview = injectOpenPreview();
  protected readonly WORKOUT_TABS = WORKOUT_TABS;
  protected readonly clientId = inject(StorageService).getUser().id;
  protected readonly activeWorkoutTab = signal('upcoming');
  protected readonly sortOrder = signal<SortOrder>('asc');

  constructor() {
    void inject(UserService).getUserLogined();
  }

  protected onChangeSort(): void {
    this.sortOrder.update((order) => (order === 'asc' ? 'desc' : 'asc'));
  }

  protected async openWorkoutPreview(workout: AssignedWorkout, { entries }: WorkoutListComponent): Promise<void> {
    const openWorkoutRecord = async (plan: Workout, closePreview: () => void) => {
      const inputs = { workout: plan, isEdit: isRecorded(plan) };
      if (!(await this.dialogs.open(WorkoutRecordComponent, inputs, { isLocked: true }))) return;
      closePreview();
      entries.markStale();
    };
    const date = workout.assignedDateValue;
    const result = await this.openPreview({ workout, date, isClientView: true, actions: { openWorkoutRecord } });
    if (result?.isUpdate) entries.markStale();
  }
}

export const ClientWorkoutPlannerPageModule: Routes = [{ path: '', component: ClientWorkoutPlannerPage }];
