import type { NewTable, Row } from './table';

export const FIGURES = [
  'weight',
  'height',
  'height_f',
  'height_i',
  'bmi',
  'fat',
  'bp',
  'bp_denominator',
  'whr',
  'folds_skin_total',
  'folds_skin_average',
] as const;

/** Numbers by name; what was not measured is missing or 0. */
export type Values = Record<string, number>;

export interface AssessmentRecord extends Row {
  client_id: string;
  date: string;
  mea_weight: string;
  fat_method: string;
  notes: string;
  figures: Partial<Record<(typeof FIGURES)[number], number>>;
  girth: Values;
  folds: Values;
  /** By the id of the custom field. */
  customs: Values;
}

export interface AssessmentCustomRecord extends Row {
  name: string;
  measurement: string;
}

export const assessmentTables = (table: NewTable) => ({
  assessments: table<AssessmentRecord>(),
  assessment_customs: table<AssessmentCustomRecord>(),
});
