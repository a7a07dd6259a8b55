import { ROOM_TABLES } from './room-tables';

it('has no path in two rooms', () => {
  const paths = ROOM_TABLES.flatMap((table) => Object.keys(table));
  expect(paths.filter((path, index) => paths.indexOf(path) !== index)).toEqual([]);
});
