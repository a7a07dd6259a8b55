import { publicFilename } from './vaccine.service';

it.each([
  ['scan', 'application/pdf', 'scan.pdf'],
  ['scan.PDF', 'application/pdf', 'scan.PDF'],
  [' pdf-scan ', 'application/pdf', 'pdf-scan.pdf'],
  ['photo.jpeg', 'image/jpeg', 'photo.jpeg'],
  ['notes', 'text/odd', 'notes'],
])('the file %j of type %s is called %j', (name, type, expected) => {
  expect(publicFilename({ name, type })).toBe(expected);
});
