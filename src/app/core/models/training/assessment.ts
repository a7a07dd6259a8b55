/*
 * Turns a raw assessment record into one uniform shape in which an unmeasured value is null. The
 * constructor copies the record's members, replaces numeric zeros, and rebuilds the girths, folds
 * and custom fields as lists through the helpers at the end. After that an instance is treated as
 * read-only: a change goes through with, which makes a copy and does not repeat the conversion.
 */
import { toBoolean } from '../../format/checks';
import { Raw } from '../record';

/** The server does not distinguish a zero from a missing measurement. */
export type Measure = number | string | null | undefined;

export const BODY_FAT_TYPES = { JACKSON_POLLOCK: 'jackson_pollock', DURNIN_WOMERSLEY: 'durnin_womersley' } as const;

/** One girth or skin fold. */
export interface AssessmentExtendField {
  /**
   * The raw key, such as "folds_tricep"; name is derived from it for display.
   */
  readonly field: string;
  readonly name: string;
  readonly value: Measure;
}

/** A field that the business defined, with its value on one assessment. */
export interface AssessmentCustomField {
  /**
   * Present when the fields came keyed by id, or when the field carries an id itself.
   */
  readonly id?: string;
  readonly name: string;
  /** The id of its measurement type, which is shown as its unit. */
  readonly measurement?: string;
  /** The name of that type. */
  readonly measurementValue?: string;
  readonly value?: Measure;
  readonly sort?: number | string;
}

export interface AssessmentMeasurement {
  readonly id: string;
  readonly name: string;
}

/**
 * ClientAssessmentRecord takes the column of this name out of the folds and stores its value as
 * folds_skin_total.
 */
export const TOTAL_FIELD = 'total';
/**
 * The number of characters cut from the front of a fold's display name, 5: "Folds Tricep" leaves "
 * Tricep", with its space.
 */
const FOLDS_PREFIX = 'Folds'.length;

/** One dated record of a client's measurements. Unknown fields are sent back unchanged. */
export class Assessment {
  static readonly API_REQUEST = 'assessments';
  static readonly CLIENT_ASSESSMENTS = 'client_assessment_data';
  static readonly ASSESSMENT_REQUEST = 'assessment';
  static readonly CUSTOM_FIELD_REQUEST = 'assessment_custom';
  static readonly GET_ONE_REQUEST = 'get_one_assessment';
  static readonly GET_PREVIOUS_ASSESSMENT_REQUEST = 'client_previous_assessments';
  static readonly GET_MEASUREMENTS_REQUEST = 'get_assessment_measurements';
  static readonly GET_BODY_FAT_FORM_REQUEST = 'client_assess_body_fat_form';
  static readonly CALCULATE_BMI = 'calculate_bmi';
  static readonly CLIENT_GENDER = 'client_gender';
  static readonly CLIENT_BIRTHDAY = 'client_birthday';
  static readonly DEFAULT_WEIGHT_MEASUREMENT = 'default_weight_measurement';
  static readonly UPLOAD_FILE_ASSESSMENT = 'upload_file';

  static readonly BASIC_INFO_TAB = 'assessment_basic_info_tab';
  static readonly GIRTH_TAB = 'assessment_girth_tab';
  static readonly SKIN_FOLDS_TAB = 'assessment_skin_folds_tab';
  static readonly CUSTOM_FIELDS_TAB = 'assessment_custom_fields_tab';
  static readonly UPLOAD_TAB = 'assessment_uploads_tab';

  /** The seven sites of Jackson-Pollock. */
  static readonly BODY_FAT_REQUIRE_SKIN_FOLDS: readonly string[] = [
    'folds_abdominal',
    'folds_tricep',
    'folds_chest',
    'folds_midaxillary',
    'folds_subscapular',
    'folds_suprailiac',
    'folds_thigh',
  ];
  /**
   * The four sites of Durnin-Womersley. Three are also in the list above; only the biceps fold is
   * new. Both lists hold raw field keys, not display names.
   */
  static readonly BODY_FAT_DURNIN_REQUIRED: readonly string[] = [
    'folds_tricep',
    'folds_bicep',
    'folds_subscapular',
    'folds_suprailiac',
  ];

  declare readonly id?: string | null;
  declare readonly client_id?: string;
  /** "yyyy-MM-dd". */
  declare readonly date?: string;
  declare readonly weight: Measure;
  declare readonly mea_weight?: string | null;
  declare readonly height: Measure;
  declare readonly height_f: Measure;
  declare readonly height_i: Measure;
  declare readonly mea_long?: string | null;
  /** A flag in any of the server's forms: read `isImperial`. */
  declare readonly mea_imperial?: unknown;
  declare readonly bmi: Measure;
  declare readonly fat: Measure;
  declare readonly fat_method?: string | null;
  declare readonly bp: Measure;
  declare readonly bp_denominator: Measure;
  declare readonly whr: Measure;
  declare readonly notes?: string | null;
  declare readonly folds_skin_total: Measure;
  declare readonly folds_skin_average: Measure;
  declare readonly girth: readonly AssessmentExtendField[];
  declare readonly folds: readonly AssessmentExtendField[];
  declare readonly customs: readonly AssessmentCustomField[];
  declare readonly files: readonly object[];

  /** Added by the assessment page. */
  declare readonly clientAge?: number;
  declare readonly clientGender?: string;

  /**
   * A missing or null record gives an instance with empty lists and no other members.
   */
  constructor(record?: object | null) {
    const raw = (record ?? {}) as Raw;
    const members = Object.entries(raw).map(([name, value]) => [name, zeroAsEmpty(value)]);
    // Later sources win. The empty files list survives only if the record has no files member, and
    // the three rebuilt lists come last so that they replace the raw ones copied with the members.
    Object.assign(this, { files: [] }, Object.fromEntries(members), {
      girth: extendFields(raw['girth'], 0),
      folds: extendFields(raw['folds'], FOLDS_PREFIX),
      customs: customFields(raw['customs']),
    });
  }

  /** Heights are entered as feet and inches. */
  get isImperial(): boolean {
    return toBoolean(this.mea_imperial);
  }

  /** A changed copy. */
  with(changes: Partial<Assessment>): Assessment {
    // Assigns over an empty instance instead of passing the values through the constructor, which
    // would derive the names of girths and folds from their keys again. A zero in the changes
    // therefore stays zero. The copy is shallow, so unchanged lists are shared with the original.
    return Object.assign(new Assessment(), this, changes);
  }
}

/**
 * Only the number 0 becomes null; the text "0", false and an empty text pass through.
 */
const zeroAsEmpty = <T>(value: T) => (value === 0 ? null : value);

/**
 * Underscores must go first: they count as word characters, so "upper_arm" would otherwise get a
 * single capital instead of becoming "Upper Arm".
 */
const displayName = (field: string) =>
  field
    .replaceAll('_', ' ')
    .toLowerCase()
    .replace(/\b\w/g, (letter) => letter.toUpperCase());

/**
 * Anything but an array gives an empty list. An item without a field gets an empty key and name.
 */
function extendFields(items: unknown, prefix: number): AssessmentExtendField[] {
  if (!Array.isArray(items)) return [];
  return (items as Partial<AssessmentExtendField>[]).map(({ field, value }) => ({
    field: field ?? '',
    name: displayName(field ?? '').slice(prefix),
    value: zeroAsEmpty(value),
  }));
}

/** They come as a list, or keyed by id. */
function customFields(customs: unknown): AssessmentCustomField[] {
  if (!customs || typeof customs !== 'object') return [];
  // Object.entries serves both forms, but for a list its keys are mere positions, so they are not
  // used as ids. A field's own id is spread later and wins over the key. Sorting compares numbers,
  // putting "2" before "10"; a field without a sort counts as 0, and equal ones keep their order.
  return Object.entries(customs as Record<string, AssessmentCustomField>)
    .map(([id, field]) => ({ ...(!Array.isArray(customs) && { id }), ...field, value: zeroAsEmpty(field.value) }))
    .sort((a, b) => Number(a.sort ?? 0) - Number(b.sort ?? 0));
}
