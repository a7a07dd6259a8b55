import { Service } from '@angular/core';
import {
  Assessment,
  AssessmentCustomField,
  AssessmentExtendField,
  AssessmentMeasurement,
  Measure,
} from '#core/models/training/assessment';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { StorageKeys } from '#core/base/storage-keys';

interface Saved extends ApiActionResult {
  readonly new_id?: string;
}

@Service()
export class AssessmentService extends ApiService {
  getByClientId = (page: number, assessment_client_id: string) =>
    this.hapiGet<readonly object[]>(Assessment.API_REQUEST, { page, assessment_client_id });
  getClientAssessments = (page: number) => this.hapiGet<readonly object[]>(Assessment.CLIENT_ASSESSMENTS, { page });
  /** An empty id gives the fields and units of a new one. */
  getById = (assessment_id: string) =>
    this.hapiGet<{ readonly files?: unknown }>(Assessment.GET_ONE_REQUEST, { assessment_id });
  getPreviousAssessmentByClientId = (cid: string) =>
    this.hapiGet<object>(Assessment.GET_PREVIOUS_ASSESSMENT_REQUEST, { cid });
  save = (assessment: Assessment) => this.hapiSet<Saved>(Assessment.ASSESSMENT_REQUEST, assessmentBody(assessment));
  delete = (id: string) => this.hapiDelete(Assessment.ASSESSMENT_REQUEST, id);

  saveCustomField = ({ id, name, value, measurement, measurementValue }: AssessmentCustomField) =>
    this.hapiSet<Saved>(Assessment.CUSTOM_FIELD_REQUEST, {
      measurements: { measurement_id: measurement, measurement_value: measurementValue },
      value,
      measurement,
      name,
      id,
    });
  deleteCustomField = (id: string | undefined) => this.hapiDelete(Assessment.CUSTOM_FIELD_REQUEST, id);

  calculateBmi = (weight: number, height: number) =>
    this.hapiGet<Measure>(Assessment.CALCULATE_BMI, { weight, height });
  getDefaultWeightMeasurement = () => this.hapiGet<string>(Assessment.DEFAULT_WEIGHT_MEASUREMENT);
  setClientBirthDay = (birthday: string) => this.hapiSet(Assessment.CLIENT_BIRTHDAY, { birthday });
  setClientGender = (gender: string) => this.hapiSet(Assessment.CLIENT_GENDER, { gender });

  async getAllMeasurements(): Promise<readonly AssessmentMeasurement[]> {
    const names = await this.getStorageData<Record<string, string>>(
      Assessment.GET_MEASUREMENTS_REQUEST,
      StorageKeys.INFINITY_TIME_REFRESH,
    );
    return Object.entries(names ?? {}).map(([id, name]) => ({ id, name }));
  }

  // No screen uses what follows.

  getBodyFatForm = (cid: string) => this.hapiGet(Assessment.GET_BODY_FAT_FORM_REQUEST, { cid });
}

/** Whatever is empty is sent as 0. */
export function assessmentBody(assessment: Assessment) {
  const entries = (fields: readonly AssessmentExtendField[]) =>
    fields.map(({ field, value }) => ({ field, value: value || 0 }));
  const members = [...Object.entries(assessment), ['weight_measurement', assessment.mea_weight] as const];
  return {
    ...Object.fromEntries(members.filter(([name]) => name !== 'clientAge').map(([name, value]) => [name, value || 0])),
    girth: entries(assessment.girth),
    folds: entries(assessment.folds),
    customs: Object.fromEntries(
      assessment.customs.map(({ id, name, measurement, value }) => [
        String(id),
        { name, measurement, value: value || 0 },
      ]),
    ),
  };
}
