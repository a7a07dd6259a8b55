import { groupChoice, groupEntries } from './group-rules';

const clients = (...ids: string[]) => ids.map((id) => ({ id, name: id }));

test('gives each client of the chosen groups once, and knows an entry without an id by its name', () => {
  const entries = groupEntries({
    early: { group_id: '7', clients: clients('1', '2') },
    Runners: { group_id: '8', clients: clients('4') },
    Leads: { clients: clients('2', '3') },
  });
  expect(entries.map(({ id }) => id)).toEqual(['Leads', '8', '7']);
  expect(groupChoice(entries, new Set(['7', 'Leads', 'removed']))).toEqual({
    selectedGroupIds: ['Leads', '7'],
    clientIds: ['2', '3', '1'],
  });
});
