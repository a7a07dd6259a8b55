/*
 * Checks how a table of rows becomes cards for one record, and what a switch writes back into it.
 * The builders from `rowsFor` make the rows, `cardsOf` picks those that apply, and the tests
 * compare labels or the changed record.
 */
import { cardsOf } from './cards';
import { Rows, rowsFor } from './rows';

interface Reminders {
  email: boolean | string;
  credits: number | null;
  timing: 'before' | 'never';
  tax: 'inclusive' | 'exclusive';
}

const { heading, toggle, number, oneOf } = rowsFor<Reminders>();
/**
 * Gives a new object each time, because `set` writes into the one it gets.
 */
const record = (values?: Partial<Reminders>): Reminders => ({
  email: '0',
  credits: null,
  timing: 'never',
  tax: 'inclusive',
  ...values,
});
const labels = (rows: Rows<Reminders>, values?: Partial<Reminders>) =>
  cardsOf(rows, record(values)).map((card) => card.rows.map(({ label }) => label));

describe('a table of rows', () => {
  const email = toggle('email', ({ credits }) => `Email at ${credits ?? ''} credits`, {
    changed: (reminders, isOn) => (reminders.credits = isOn ? 1 : null),
    whileOn: [number('credits', 'Set credits')],
  });

  it('shows the rows under a switch only while it is on, and reads "0" as off', () => {
    // The double space is where the null `credits` leaves a gap in the label.
    expect(labels([email])).toEqual([['Email at  credits']]);
    expect(labels([email], { email: '1', credits: 3 })).toEqual([['Email at 3 credits', 'Set credits']]);
  });

  it('hides a whole card with its heading', () => {
    const rows = [
      heading('A', { when: ({ timing }) => timing === 'before' }),
      email,
      heading('B'),
      number('credits', 'Credits'),
    ];
    // `timing` is 'never', so heading A fails its condition and takes the email row below it
    // along, up to heading B.
    expect(labels(rows)).toEqual([['Credits']]);
  });

  it.each([
    ['a switch with what follows from it', email, true, { email: true, credits: 1 }],
    ['one of a group', oneOf('timing', 'before', ''), true, { timing: 'before' }],
    ['one of a group, which cannot be switched off', oneOf('timing', 'never', ''), false, {}],
    ['one of a pair', oneOf('tax', 'inclusive', '', { otherwise: 'exclusive' }), false, { tax: 'exclusive' }],
  ] as const)('writes %s', (_, row, isOn, changes) => {
    const written = record();
    row.set!(written, isOn);
    // Compares the whole record, so a write to another field would fail too. {} stands for no
    // change: 'never' has no `otherwise` to fall back on, while `tax` goes to 'exclusive'.
    expect(written).toEqual(record(changes));
  });
});
