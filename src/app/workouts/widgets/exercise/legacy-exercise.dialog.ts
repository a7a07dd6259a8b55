/*
 * Works on its own `Exercise` instance, built from the input, and fills it with details fetched on
 * opening unless the opener brought them. Title, picture, facts and description are read from that
 * instance, so they follow when the details arrive. The video button depends on a separate setting
 * that is read at the same time. Leaving by the back arrow returns the instance, while Edit and
 * Delete close the dialog without a value and call back to the opener.
 */
import { Component, computed, inject, input, linkedSignal, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { Exercise } from '#core/models/training/exercise';
import { openOutside } from '#core/native/open-outside';
import { StorageService } from '#core/storage/storage.service';
import { Facts } from '#core/ui/display/facts';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ExerciseService } from '../../data/exercise.service';
import { ALWAYS_TRY_AGAIN } from '../../data/plan-labels';
import { toWatchUrl } from '../../data/video-address';
import { ExerciseImage } from './exercise-image.widget';
import { injectIsVideoHidden } from './video-setting';

/** Shows a first-generation exercise. The back arrow hands it back with its details and video link. */
@Component({
  selector: 'app-exercise-details-modal',
  imports: [Card, ExerciseImage, Facts, Frame, IonButton, IonIcon, RichHtml],
  template: `
    <app-frame [title]="shown().name" [back]="onDismiss">
      @if (hasActions()) {
        <ng-container ngProjectAs="[end]">
          <ion-button aria-label="Edit" (click)="onEditExercise()">
            <ion-icon slot="icon-only" name="create-outline" aria-hidden="true" />
          </ion-button>
          <ion-button color="danger" aria-label="Delete" (click)="onDeleteExercise()">
            <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
          </ion-button>
        </ng-container>
      }
      <app-exercise-image [exercise]="shown()" [size]="140" [alt]="shown().name" />
      @if (!hideWatchExerciseVideo()) {
        <div class="buttons">
          <ion-button fill="outline" (click)="openExerciseVideo()">
            <ion-icon slot="start" name="logo-youtube" aria-hidden="true" />WATCH EXERCISE VIDEO
          </ion-button>
        </div>
      }
      <app-card><app-facts [facts]="facts()" /></app-card>
      @if (shown().details?.description; as description) {
        <app-card isPadded><div [appRichHtml]="description"></div></app-card>
      }
    </app-frame>
  `,
  styles: `
    app-exercise-image {
      justify-content: center;
      margin-top: var(--space-4);
    }
  `,
})
export class ExerciseDetailsModalComponent implements OnInit {
  readonly exercise = input.required<Exercise>();
  /** The opener supplies `details`. */
  readonly isClientView = input(false);
  readonly isPreview = input(false);
  readonly hideAllActions = input(false);
  readonly openEditLegacy = input<(exercise: Exercise) => unknown>();
  readonly openDeleteLegacy = input<(id: string) => unknown>();
  readonly dialog = inject<DialogRef<{ readonly exerciseChanged: Exercise }>>(DialogRef);

  private readonly exerciseService = inject(ExerciseService);
  private readonly isClientApp = inject(StorageService).isClientApp();
  private readonly isVideoHidden = injectIsVideoHidden();
  private readonly run = injectRun();

  /**
   * Writable, so that fetched details can be merged in, and rebuilt from the input if that
   * changes.
   */
  protected readonly shown = linkedSignal(() => new Exercise(this.exercise()));
  /**
   * Starts as hidden, so the button does not flash up before the setting is known.
   */
  protected readonly hideWatchExerciseVideo = signal(true);
  /**
   * Three conditions must hold together: actions not switched off, preview mode, and a custom
   * exercise.
   */
  protected readonly hasActions = computed(
    () => !this.hideAllActions() && this.isPreview() && isTrue(this.shown().is_custom_exercise),
  );
  /**
   * Before the details are there the destructuring falls back to an empty object, so all four rows
   * show a dash; an empty string gives a dash too.
   */
  protected readonly facts = computed(() => {
    const { cat_name, type, equipment, level } = this.shown().details ?? {};
    const values = { 'Main Muscle Worked': cat_name, Type: type, Equipment: equipment, Level: level };
    return Object.entries(values).map(([label, value]) => ({ label, value: value || '–' }));
  });

  /**
   * Hands back whatever is loaded by then: if the request is still running or has failed, this is
   * the exercise as it was opened.
   */
  protected readonly onDismiss = () => this.dialog.close({ exerciseChanged: this.shown() });

  ngOnInit(): void {
    if (!this.isClientView()) this.getDetails();
    // In the client app outside the client view the setting is not read, and the button stays
    // hidden. A failed read gives undefined, which `?? true` also turns into hidden.
    if (this.isClientView() || !this.isClientApp) {
      void this.isVideoHidden().then((isHidden) => this.hideWatchExerciseVideo.set(isHidden ?? true));
    }
  }

  protected openExerciseVideo(): void {
    // Passes on every place where a video link may be kept; `toWatchUrl` makes one address from
    // them.
    const { name, video_link, details, qz_video_url } = this.shown();
    void openOutside(toWatchUrl(name, video_link, details?.custom_exercise_video_url, qz_video_url));
  }

  protected onEditExercise(): void {
    // Closes first, so this dialog is already told to go when the opener's callback starts. The
    // callback is optional, and without one the click just closes.
    this.dialog.close();
    this.openEditLegacy()?.(this.shown());
  }

  protected onDeleteExercise(): void {
    this.dialog.close();
    this.openDeleteLegacy()?.(this.shown().id);
  }

  private getDetails(): void {
    void this.run({
      send: () => this.exerciseService.getExerciseDetails(this.shown().id),
      busy: null,
      done: null,
      ...ALWAYS_TRY_AGAIN,
      // Merges into the exercise as it is when the answer arrives. Fetched details win over those
      // present, key by key, and keys missing from the answer survive. A custom video address
      // replaces `video_link`; an empty one does not, because `||` then falls back to the old
      // link.
      then: (fetched) =>
        this.shown.update((exercise) => {
          const details = { ...exercise.details, ...fetched };
          return exercise.with({ details, video_link: details.custom_exercise_video_url || exercise.video_link });
        }),
    });
  }
}
