import { take } from '../record';
import { Assessment, Measure } from './assessment';

/** One row of a client's assessments, as a trainer gets it. */
export class ClientAssessment {
  declare id: string;
  declare date: string;
  declare dateStr?: string;
  /** Texts that hold a number, possibly with its unit. */
  declare weight: Measure;
  declare fat: Measure;

  constructor(record?: object | null) {
    take(this, record);
  }

  toAssessment(): Assessment {
    return new Assessment(this);
  }
}
