import { searchFormat } from './string.service';

test.each([
  ['  José  Núñez-Ruiz ', 'jose nunez ruiz'],
  ['(.*)+[a', 'a'],
  ['MIA@Example.com', 'mia@example com'],
  ['Ванда 7', 'ванда 7'],
  [null, ''],
])('%s is searched as "%s"', (text, searched) => expect(searchFormat(text)).toBe(searched));
