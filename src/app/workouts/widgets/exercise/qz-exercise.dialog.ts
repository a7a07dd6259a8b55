/*
 * Serves as viewer and as form on one draft record, with `isPreview` telling them apart. The
 * record holds the exercise, the three required texts and the optional lists picked here;
 * `chosen()` combines the last with the exercise's own values for both display and saving. Which
 * optional fields exist comes from the static data of the exercise service. Saving and deleting
 * end the same way, by closing with `isUpdate`, and editing opens this same component a second
 * time on top.
 */
import { Component, computed, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { linkify } from '#core/format/links';
import { plainText } from '#core/format/plain-text';
import { Exercise } from '#core/models/training/exercise';
import { injectDraft } from '#core/feedback/draft';
import { mayHaveChanged } from '#core/state/topics';
import { StorageService } from '#core/storage/storage.service';
import { Facts } from '#core/ui/display/facts';
import { Hint } from '#core/ui/display/hint.directive';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Field } from '#core/ui/form/field';
import { TapRow } from '#core/ui/form/tap-row';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { ExerciseService } from '../../data/exercise.service';
import { chosenOptionsOf, fieldOptionsOf, optionalFieldsOf } from '../../data/static-data';
import { VideoPlayer } from '../video-player.widget';
import { ExerciseSelectionFieldsModalComponent } from './exercise-options.dialog';

/**
 * The source of both the type below and the check on saving, so a name added here must also be a
 * text field of the form.
 */
const REQUIRED = ['name', 'qz_video_url', 'description'] as const;
type RequiredField = (typeof REQUIRED)[number];

/** A host name with its top-level domain, anywhere in the text. */
const LINK = /[-\w@:%.+~#=]{2,256}\.[a-z]{2,6}\b/;

/**
 * Turns missing values into empty strings, so that the inputs and `isWrong()` deal with strings.
 * Called without an exercise it gives the blank form.
 */
const formOf = (exercise?: Exercise) => ({
  exercise,
  name: plainText(exercise?.name),
  qz_video_url: exercise?.qz_video_url ?? '',
  description: exercise?.description ?? '',
  /** The optional fields that were changed here; the others are read from the exercise. */
  picked: {} as Readonly<Record<string, readonly string[]>>,
});

/** Shows a second-generation exercise, or creates, edits and deletes one of the business's own. */
@Component({
  selector: 'app-workout-exercise-details-modal',
  imports: [Card, Facts, Field, Frame, Hint, IonButton, IonIcon, RichHtml, TapRow, TextDirective, VideoPlayer],
  templateUrl: './qz-exercise.dialog.html',
})
export class WorkoutExerciseDetailsModalComponent implements OnInit {
  /** Without one, a new exercise is created. */
  readonly exercise = input<Exercise>();
  readonly isPreview = input(false);
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly exerciseService = inject(ExerciseService);
  private readonly isClientApp = inject(StorageService).isClientApp();
  private readonly run = injectRun();

  protected readonly LINK_HINT = [
    'Acceptable video URL formats:',
    'https://www.youtube.com/embed/VIDEO_ID',
    'https://youtu.be/VIDEO_ID',
    'https://player.vimeo.com/video/123456',
    'https://www.brighteon.com/embed/VIDEO_ID',
  ].join('\n');
  protected readonly draft = injectDraft({
    // The record to start with, made from the input without waiting for a request.
    first: () => formOf(this.exercise()),
    load: async () => {
      const exercise = this.exercise();
      // Editing reads the exercise again by its id, so that the form starts from what the service
      // returns; a preview or a new exercise makes do with the input.
      return formOf(exercise && !this.isPreview() ? await this.exerciseService.readQzExercise(exercise.id) : exercise);
    },
  });
  /**
   * May hold a field twice after repeated touches, which does no harm because it is just searched
   * with `includes`.
   */
  private readonly touched = signal<readonly RequiredField[]>([]);

  /**
   * Shared by saving and deleting. An empty error text falls back to the default message.
   */
  private readonly ends = {
    refused: (error: string) => error || DEFAULT_ERROR_MESSAGE,
    lost: DEFAULT_ERROR_MESSAGE,
    next: () => this.dialog.close({ isUpdate: true }),
  };

  /**
   * The client app gets false even for a custom exercise.
   */
  protected readonly isOwn = computed(() => isTrue(this.exercise()?.is_custom_exercise) && !this.isClientApp);
  protected readonly exerciseOptionalFields = computed(() => optionalFieldsOf(this.exerciseService.staticData()));
  protected readonly displayNotes = computed(() => linkify(this.draft.record().description).toString());
  protected readonly facts = computed(() =>
    this.exerciseOptionalFields().map(({ name, value }) => ({
      label: name,
      value: this.chosen(value).join(', ') || '–',
    })),
  );

  ngOnInit(): void {
    // Asks for the static data just when no optional fields are known yet.
    if (!this.exerciseOptionalFields().length) this.exerciseService.preloadStaticData();
  }

  /**
   * An empty list is a choice as well: after all ticks are cleared `picked[key]` is [], which `??`
   * keeps, so the exercise's old values do not come back.
   */
  protected chosen(key: string): readonly string[] {
    const { picked, exercise } = this.draft.record();
    return picked[key] ?? chosenOptionsOf(exercise, key);
  }

  protected touch(field: RequiredField): void {
    this.touched.update((fields) => [...fields, field]);
  }

  /**
   * An empty field is wrong once it has been touched; a filled one is wrong only if it is the
   * video link and contains no host name. So "youtu.be/abc" passes, while "youtube" is marked at
   * once, even untouched.
   */
  protected isWrong(field: RequiredField): boolean {
    const text = this.draft.record()[field];
    return text ? field === 'qz_video_url' && !LINK.test(text) : this.touched().includes(field);
  }

  protected async onOpenSelection(title: string, key: string): Promise<void> {
    const options = fieldOptionsOf(this.exerciseService.staticData(), key);
    const inputs = { title, options, selectedOptions: this.chosen(key) };
    const result = await this.dialogs.open(ExerciseSelectionFieldsModalComponent, inputs);
    // Read after the dialog has closed, so that the pick goes into the record as it is now.
    // Without a result, meaning no change, nothing is written.
    const form = this.draft.record();
    if (result) form.picked = { ...form.picked, [key]: result.selectedOptions };
  }

  protected onSaveExercise(): void {
    // Must come before the check: an untouched empty field does not count as wrong, so a blank
    // form would otherwise pass.
    this.touched.set(REQUIRED);
    if (REQUIRED.some((field) => this.isWrong(field))) return;
    const exercise_id = this.exercise()?.id;
    // Gathers every optional field, not just the changed ones, as pairs of key and chosen values.
    // An unchanged field is thus sent with the values read from the exercise.
    const lists = () => this.exerciseOptionalFields().map(({ value }) => [value, this.chosen(value)]);
    void this.draft.save({
      once: !exercise_id && ['new exercise'],
      // The fixed fields are spread last and win over an optional field of the same key. For a new
      // exercise `exercise_id` is undefined.
      send: ({ name, qz_video_url, description }) =>
        this.exerciseService.setQzExercise({
          ...(Object.fromEntries(lists()) as Record<string, readonly string[]>),
          ...{ name, qz_video_url, description, exercise_id },
        }),
      done: exercise_id ? 'Exercise saved' : 'Exercise created',
      ...this.ends,
    });
  }

  protected onDeleteExercise(): void {
    const message = 'Are you sure you want to delete this exercise?';
    void this.run({
      removes: true,
      ask: { message, no: 'Cancel', yes: 'OK', isLocked: true },
      // Needs an existing exercise: the `!` silences the type check and would not stop a missing
      // one from throwing.
      send: () => this.exerciseService.deleteCustomExercise(this.exercise()!.id),
      done: 'Exercise has been removed',
      ...this.ends,
    });
  }

  /**
   * Opens without `isPreview`, so the second dialog loads the exercise for editing. If something
   * may have changed, this one closes too and passes the news to its own opener.
   */
  protected async onEditExercise(): Promise<void> {
    const edit = this.dialogs.open(WorkoutExerciseDetailsModalComponent, { exercise: this.exercise() });
    if (await mayHaveChanged(edit)) this.dialog.close({ isUpdate: true });
  }
}
