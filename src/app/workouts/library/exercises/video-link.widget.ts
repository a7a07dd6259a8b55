import { Component, inject, model, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AlertService, Question } from '#core/feedback/alert.service';
import { injectRun } from '#core/feedback/run';
import { isUrlValid } from '#core/format/links';
import { Exercise } from '#core/models/training/exercise';
import { openOutside } from '#core/native/open-outside';
import { StorageService } from '#core/storage/storage.service';
import { ListRow } from '#core/ui/display/list-row';
import { Card } from '#core/ui/layout/card';
import { ExerciseService } from '../../data/exercise.service';
import { SERVER_TEXT_OR_TRY_AGAIN } from '../../data/plan-labels';
import { toWatchUrl } from '../../data/video-address';
import { WorkoutService } from '../../data/workout.service';
import { injectIsVideoHidden } from '../../widgets/exercise/video-setting';

/** The video of a first-generation exercise, and the business's own link for it, which is saved at once. */
@Component({
  selector: 'app-exercise-video-link',
  imports: [Card, IonButton, IonIcon, ListRow],
  template: `
    @if (!hideWatchExerciseVideo()) {
      <app-card>
        <div class="buttons">
          <ion-button fill="outline" (click)="openExerciseVideo()">
            <ion-icon slot="start" name="logo-youtube" aria-hidden="true" />WATCH EXERCISE VIDEO
          </ion-button>
        </div>
        @if (exercise().video_link; as link) {
          <app-list-row icon="play-outline" title="">
            <span class="one-line">{{ link }}</span>
            @if (!isClientApp) {
              <ng-container ngProjectAs="[end]">
                <button type="button" class="icon-button" aria-label="Edit link" (click)="openVideoLinkForm(link)">
                  <ion-icon name="create-outline" aria-hidden="true" />
                </button>
                <button type="button" class="icon-button" aria-label="Delete link" (click)="openDeleteConfirm()">
                  <ion-icon name="trash-outline" aria-hidden="true" />
                </button>
              </ng-container>
            }
          </app-list-row>
        } @else if (!isClientApp) {
          <app-list-row
            icon="add-outline"
            title="or set your own custom video link"
            isButton
            (open)="openVideoLinkForm()"
          />
        }
      </app-card>
    }
  `,
})
export class ExerciseVideoLink {
  readonly exercise = model.required<Exercise>();

  private readonly alert = inject(AlertService);
  private readonly exerciseService = inject(ExerciseService);
  private readonly run = injectRun();
  private readonly workoutService = inject(WorkoutService);
  protected readonly isClientApp = inject(StorageService).isClientApp();
  protected readonly hideWatchExerciseVideo = signal(false);

  constructor() {
    if (this.isClientApp) return;
    void injectIsVideoHidden()().then((isHidden) => this.hideWatchExerciseVideo.set(!!isHidden));
  }

  protected openExerciseVideo(): void {
    const { name, video_link, details } = this.exercise();
    void openOutside(toWatchUrl(name, video_link, details?.custom_exercise_video_url));
  }

  protected async openVideoLinkForm(link = ''): Promise<void> {
    const typed = await this.alert.name(
      { header: 'Exercise Video Link', yes: 'Save', missing: 'Please enter a valid URL', isValid: isUrlValid },
      { value: link, placeholder: 'Set your own custom video link' },
    );
    if (typed && typed !== link) this.manageExerciseVideoLink(typed);
  }

  protected openDeleteConfirm(): void {
    const message = 'Are you sure you want to delete this custom video link?';
    this.manageExerciseVideoLink('', { message, isLocked: true });
  }

  private manageExerciseVideoLink(video_link: string, ask?: Question): void {
    const { exerciseService } = this;
    // The details repeat the link, and would bring the old one back.
    const details = { ...this.exercise().details, custom_exercise_video_url: video_link };
    const copy = this.exercise().with({ video_link, details });
    void this.run({
      removes: !video_link,
      ask,
      send: () =>
        video_link ? exerciseService.editExerciseVideoLink(copy) : exerciseService.deleteExerciseVideoLink(copy),
      expect: 'success',
      done: null,
      ...SERVER_TEXT_OR_TRY_AGAIN,
      then: () => {
        this.exercise.set(copy);
        return this.workoutService.updateExerciseInStorage(copy);
      },
    });
  }
}
