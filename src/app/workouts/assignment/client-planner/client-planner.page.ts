//AUTO
import { UserService } from '#session/data/user.service';
/** A client's own workouts: upcoming, past and unscheduled. */
@Component({
  selector: 'app-client-workout-planner',
  imports: [Frame, IonButton, IonIcon, Pane, Tabbed, WorkoutListComponent],
  template: `
    <app-frame title="Workout Plans" [isScrolled]="false">
      <ion-button end [attr.aria-label]="sortOrder() === 'asc' ? 'Show latest first' : 'Show earliest first'" (click)="onChangeSort()">
        <ion-icon slot="icon-only" [name]="sortOrder() === 'asc' ? 'arrow-down-outline' : 'arrow-up-outline'" aria-hidden="true" />
      </ion-button>
      <app-tabbed [tabs]="WORKOUT_TABS" [(active)]="activeWorkoutTab">
        @for (tab of WORKOUT_TABS; track tab.key) {
          <ng-template [appPane]="tab.key">
            <app-workout-list #list [workoutType]="tab.key" [clientId]="clientId" [sortOrder]="sortOrder()" (openWorkoutPreview)="openWorkoutPreview($event, list)" />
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
      if (!(await this.dialogs.open(WorkoutRecordComponent, { workout: plan, isEdit: isRecorded(plan) }, { isLocked: true }))) return;
      closePreview();
      entries.markStale();
    };
    const date = workout.assignedDateValue;
    const result = await this.openPreview({ workout, date, isClientView: true, actions: { openWorkoutRecord } });
    if (result?.isUpdate) entries.markStale();
  }
}

export const ClientWorkoutPlannerPageModule: Routes = [{ path: '', component: ClientWorkoutPlannerPage }];
