import { Account } from '#core/models/account/account';
import { ACCOUNT_CHOICES, AccountRow, extraAccountRows, otherTrainerRows } from './account-choices';

const named = (...names: string[]): Account[] => names.map((name, index) => ({ id: `${index}`, name }));
const namesOf = (rows: readonly AccountRow[]) => rows.map(({ name }) => name);

describe('accounts to choose from', () => {
  it.each([
    ['businesses, the last one first', ACCOUNT_CHOICES.extraTrainers.rows(named('Zoe', 'adam', 'Bea')), 'Bea adam Zoe'],
    ['businesses to switch to, by name', extraAccountRows(named('Zoe', 'adam', 'Bea')), 'adam Bea Zoe'],
    ['those of one name, as before the sort', extraAccountRows(named('Ann', 'ann', 'ANN')), 'ANN ann Ann'],
    ['everybody but oneself', otherTrainerRows([{ id: '7' }, { id: '8', user_name: 'Tom' }], '7'), 'Tom'],
  ])('are %s', (_, rows, names) => {
    expect(namesOf(rows).join(' ')).toBe(names);
  });

  it('are grouped by type and sorted by name, without those of an unknown type', () => {
    const rows = ACCOUNT_CHOICES.multiAccounts.rows([
      { login_as: 'client', user_name: 'Cleo', status: 'active', billing_plan: 'Solo plan' },
      { login_as: 'trainer', user_name: 'bob', billing_plan: 'Solo plan' },
      { login_as: 'admin', user_name: 'Nobody' },
      { login_as: 'pt', user_name: 'Amy' },
      { login_as: 'pts', user_name: 'Olga', billing_plan: 'Studio plan' },
      { login_as: 'trainer', user_name: 'Bob' },
    ]);
    expect(rows.map(({ group, name, note, person }) => [group, name, note, !!person])).toEqual([
      ['Owner Trainers', 'Olga', undefined, false],
      ['Trainers', 'Amy', undefined, true],
      ['Trainers', 'bob', 'Solo plan', true],
      ['Trainers', 'Bob', undefined, true],
      ['Clients', 'Cleo', 'active', true],
    ]);
  });

  it.each([
    [' Ann Mary Lee ', 'Ann', 'Lee'],
    ['Ann', 'Ann', undefined],
  ])('show %j by its first and last word', (name, first, last) => {
    expect(extraAccountRows(named(name))[0]?.person).toMatchObject({ first, last });
  });

  it('sort an account without a name first', () => {
    expect(namesOf(extraAccountRows([{ name: 'Ann' }, { name: null }]))).toEqual(['', 'Ann']);
  });

  it('show HTML in a name as plain text', () => {
    const account_name = 'Fit &amp; Co <img src=x onerror=alert(1)>&lt;b&gt;';
    expect(namesOf(ACCOUNT_CHOICES.differentAccounts.rows([{ account_name }]))).toEqual([
      'Fit & Co <img src=x onerror=alert(1)><b>',
    ]);
  });
});
