import { linkedSignal, Service } from '@angular/core';
import { Raw } from '#core/models/record';
import { Exercise, ExerciseDetails, ExerciseSets, ExerciseStaticData } from '#core/models/training/exercise';
import { ApiActionResult, Failed, Refused } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { rowsOf } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { StorageKeys } from '#core/base/storage-keys';
import { StaticData } from './static-data';

interface Page {
  readonly limit?: number;
  readonly offset?: number;
}

interface QzQuery {
  readonly page?: number;
  readonly searchTerm?: string;
  /** Looks one exercise up; the answer is still a list. */
  readonly id?: string | null;
}

export interface QzExerciseForm {
  readonly name: string;
  readonly qz_video_url: string;
  readonly description: string;
  readonly exercise_id?: string;
  /** The chosen names of each optional field. */
  readonly [fieldKey: string]: string | readonly string[] | undefined;
}

const FIRST_PAGE = { limit: 20, offset: 0 };
const ALL = { limit: 100_000, offset: 0 };

function ownOf(rows: readonly Raw[], id: string): Exercise {
  const record = rows.find((row) => String(row['id']) === String(id));
  if (!record) throw new Refused('This exercise is not there any more: somebody has removed it.');
  return new Exercise(record);
}

/** The exercise libraries of both generations, and the business's own exercises in them. */
@Service()
export class ExerciseService extends ApiService {
  private readonly lastStaticData = linkedSignal({
    source: () => this.storage.getToken(),
    computation: (): StaticData => ({}),
  });
  /** What this session read last; empty until then. */
  readonly staticData = this.lastStaticData.asReadonly();

  getAll = (params: Page & { readonly category_id?: string; readonly search?: string } = {}) =>
    this.hapiGet<readonly Raw[]>(Exercise.CODE, { ...FIRST_PAGE, ...params });
  getCustomExercises = (params: Page = {}) =>
    this.hapiGet<readonly Raw[]>(Exercise.CUSTOM_EXERCISES_REQUEST, { ...FIRST_PAGE, ...params });
  readCustomExercise = async (id: string) => ownOf(rowsOf(await this.getCustomExercises(ALL)), id);
  getExerciseDetails = (id: string) => this.hapiGet<ExerciseDetails>(Exercise.EXERCISE_DETAILS_REQUEST, { id });
  editExerciseVideoLink = ({ id, video_link }: Pick<Exercise, 'id' | 'video_link'>) =>
    this.hapiSet<ApiActionResult>(Exercise.MANAGE_EXERCISE_VIDEO_REQUEST, {
      mode: 'edit',
      exercise_id: id,
      video_link,
    });
  deleteExerciseVideoLink = ({ id }: Pick<Exercise, 'id'>) =>
    this.hapiSet<ApiActionResult>(Exercise.MANAGE_EXERCISE_VIDEO_REQUEST, { mode: 'delete', exercise_id: id });
  /** `success` is the exercise's id. */
  saveCustomExercise = (exercise: Exercise) =>
    this.hapiSet<ApiActionResult>(
      Exercise.CUSTOM_EXERCISE_SAVE_REQUEST,
      Object.assign({}, exercise, { id: exercise.id ?? null }),
    );
  /** Of either library. */
  deleteCustomExercise = (id: string) => this.hapiDelete(Exercise.CUSTOM_EXERCISE_SAVE_REQUEST, id);

  /** By its key (T, RP, W, R, S, D, NA) the name of each measurement. */
  getMeasurementTypes = () =>
    this.getStorageData<Readonly<Record<string, string>>>(
      Exercise.MEASUREMENT_TYPE_REQUEST,
      StorageKeys.TIME_REFRESH_60MINS,
    );
  getDefaultMeasurementValues = () =>
    this.getStorageData<{ readonly all?: ExerciseSets }>(
      Exercise.DEFAULT_MEASUREMENT_VALUES_REQUEST,
      StorageKeys.TIME_REFRESH_60MINS,
    );

  getQzExercises = ({ page = 1, searchTerm, id }: QzQuery = {}) =>
    this.hapiGet<readonly Raw[]>(Exercise.QZ_CODE, {
      get_params: { page, search_term: id ? { exercise_id: id } : searchTerm || undefined },
    });
  /** For an editor: a refusal is thrown, and so is that there is none. */
  readQzExercise = async (id: string) => ownOf(rowsOf(await this.getQzExercises({ id })), id);
  getQzExercisesByCategory = (get_params: { readonly section: string; readonly category: string | null }) =>
    this.hapiGet<readonly Raw[]>(Exercise.QZ_CODE, { get_params });
  setQzExercise = (record: QzExerciseForm) => this.hapiSet<ApiActionResult>(Exercise.QZ_SET_CODE, record);

  /** A forced read goes past the cache, and leaves it as it is. */
  async getStaticData(isForced = false): Promise<StaticData> {
    const { STATIC_DATA } = ExerciseStaticData;
    const reply = isForced
      ? await this.hapiGet<StaticData>(STATIC_DATA)
      : await this.getStored<StaticData>(STATIC_DATA, StorageKeys.TIME_REFRESH_15MINS);
    this.lastStaticData.set(dataOf(reply));
    return this.staticData();
  }

  /** For a screen that does not wait: it follows `staticData`, and has defaults for what is missing. */
  preloadStaticData(isForced = false): void {
    this.getStaticData(isForced).catch((error: unknown) => {
      if (!(error instanceof Failed)) throw error;
    });
  }
}
