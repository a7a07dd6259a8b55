import { format, isValid } from 'date-fns';
import { DAY_PATTERN } from '../../format/dates';
import { toDay } from '../../format/day';
import { Assessment, Measure, TOTAL_FIELD } from './assessment';
import { ClientAssessment } from './client-assessment';

/** The names of some columns, and the values of each assessment by its id. */
interface Columns {
  readonly fields?: readonly string[];
  readonly values?: Readonly<Record<string, readonly Measure[] | undefined>>;
}

const AVERAGE_FIELD = 'average';

/** The date is meant to be shown, so it may be written out, as in "5 Mar 2024". */
function dayOf(text: string): string {
  const written = new Date(text);
  return toDay(text) || (isValid(written) ? format(written, DAY_PATTERN) : '');
}

/** The same row as the client gets it: under other names, and with its measurements in columns. */
export class ClientAssessmentRecord extends ClientAssessment {
  static readonly CLIENT_ASSESSMENTS = Assessment.CLIENT_ASSESSMENTS;

  declare assessment_date: string;
  declare body_fat: Measure;
  declare note?: string;
  declare girth_circumference?: Columns;
  declare skin_folds?: Columns;
  declare custom_fields?: Columns;

  constructor(record: object) {
    super(record);
    this.date = dayOf(this.assessment_date);
    this.dateStr = this.assessment_date;
    this.fat = this.body_fat;
  }

  override toAssessment(): Assessment {
    const entries = ({ fields = [], values }: Columns = {}) =>
      fields.map((name, index) => ({ field: name, name, value: values?.[this.id]?.[index] }));
    const folds = entries(this.skin_folds ?? undefined);
    const valueOf = (column: string) => folds.find(({ field }) => field === column)?.value;
    return new Assessment(this).with({
      notes: this.note,
      girth: entries(this.girth_circumference ?? undefined),
      folds: folds.filter(({ field }) => field !== TOTAL_FIELD && field !== AVERAGE_FIELD),
      folds_skin_total: valueOf(TOTAL_FIELD),
      folds_skin_average: valueOf(AVERAGE_FIELD),
      customs: entries(this.custom_fields ?? undefined).map(({ name, value }) => ({ name, value: value ?? 0 })),
    });
  }
}
