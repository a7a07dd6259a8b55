import { navigationUrls } from '../../../ngsw-config.json';
import { ROOM_TABLES } from './room-tables';

const paths = ROOM_TABLES.flatMap((table) => Object.keys(table));

it('has no path in two rooms', () => {
  expect(paths.filter((path, index) => paths.indexOf(path) !== index)).toEqual([]);
});

it('has the service worker answer every page, and nothing else of the host', () => {
  const own = navigationUrls
    .filter((url) => !url.startsWith('!'))
    .map((url) => new RegExp(`^${url.replace('/**', '/.+').replace(/(?<!\.)\*/g, '[^/]*')}$`));
  const isAnswered = (path: string) => own.some((url) => url.test(path));
  expect(['/', '/tabs', ...paths].filter((path) => !isAnswered(path))).toEqual([]);
  expect(['/terms', '/sso/authtoken/1', '/clients/onlinepay/ipnaccepter/'].filter(isAnswered)).toEqual([]);
});
