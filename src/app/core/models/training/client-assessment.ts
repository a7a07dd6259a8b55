import { take } from '../record';

/** One row of a client's assessments. */
export class ClientAssessment {
  declare id: string;
  declare date: string;
  declare dateStr?: string;
  /** Texts that hold a number, possibly with its unit. */
  declare weight: string;
  declare fat: string;

  constructor(record?: object | null) {
    take(this, record);
  }
}
