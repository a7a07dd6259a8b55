import { Assessment } from '#core/models/training/assessment';
import { ClientAssessmentRecord } from '#core/models/training/client-assessment-record';
import { assessmentBody } from './assessment.service';

it('reads zeros as empty and sends them back as zeros, with the members it does not know', () => {
  const assessment = new Assessment({
    id: '',
    bmi: 0,
    notes: '',
    mea_weight: 'kg',
    extra: 'kept',
    girth: [{ field: 'hip', value: 0 }],
    folds: [{ field: 'folds_tricep', value: 9 }],
    customs: {
      7: { name: 'Plank', measurement: 'sec', sort: 2, value: 0 },
      12: { name: 'Reach', measurement: 'cm', sort: 1, value: 4 },
    },
  });
  expect(assessment).toMatchObject({
    bmi: null,
    girth: [{ name: 'Hip', value: null }],
    folds: [{ name: ' Tricep' }],
    customs: [{ id: '12' }, { id: '7', value: null }],
  });
  expect(assessmentBody(assessment.with({ clientAge: 30, clientGender: 'Male' }))).toEqual({
    id: 0,
    bmi: 0,
    notes: 0,
    mea_weight: 'kg',
    weight_measurement: 'kg',
    extra: 'kept',
    clientGender: 'Male',
    files: [],
    girth: [{ field: 'hip', value: 0 }],
    folds: [{ field: 'folds_tricep', value: 9 }],
    customs: { 7: { name: 'Plank', measurement: 'sec', value: 0 }, 12: { name: 'Reach', measurement: 'cm', value: 4 } },
  });
});

it("takes a client's row out of its columns", () => {
  const row = new ClientAssessmentRecord({
    id: '5',
    assessment_date: '5 Mar 2024',
    body_fat: '21%',
    girth_circumference: { fields: ['Waist'], values: { 6: [80] } },
    skin_folds: { fields: ['Tricep', 'total', 'average'], values: { 5: [9, 18, 6] } },
    custom_fields: { fields: ['Plank'], values: {} },
  });
  expect(row.toAssessment()).toMatchObject({
    date: '2024-03-05',
    fat: '21%',
    girth: [{ name: 'Waist', value: undefined }],
    folds: [{ name: 'Tricep', value: 9 }],
    folds_skin_total: 18,
    folds_skin_average: 6,
    customs: [{ name: 'Plank', value: 0 }],
  });
});
