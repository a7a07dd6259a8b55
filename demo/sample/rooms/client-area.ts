import type { BaseSample } from '../base';
import { storeDrawing } from '../files';

const SIGNATURE = `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="120" fill="none" stroke="#282b31" stroke-width="2" stroke-linecap="round"><path d="M30 85c20-70 45-70 30-20s-30 30 10 5 20 25 45 0 15 20 40-5 10-45 5-10 15 35 40 10 20 10 85-5"/></svg>`;

/** Whoever has filled in a form that asks for a signature has signed it. */
export function addClientAreaSample({ db }: BaseSample) {
  const address = storeDrawing(db, 'signature', SIGNATURE);
  for (const answer of db.form_answers.where(({ definition }) => definition.signature_label)) {
    answer.digital_signature = address;
  }
  return {};
}
