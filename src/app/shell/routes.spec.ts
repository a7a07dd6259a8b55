import { ROOM_TABLES } from './routes';

it('has no path in two rooms', () => {
  const paths = ROOM_TABLES.flatMap((table) => Object.keys(table));
  expect(paths.filter((path, index) => paths.indexOf(path) !== index)).toEqual([]);
});
