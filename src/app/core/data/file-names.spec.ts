import { SharedDocument } from '../models/clients/shared-document';
import { downloadName, extensionOf, splitName, uploadName } from './file-names';

it.each([
  ['Plan.final.pdf', 'Plan.final', '.pdf'],
  ['README', 'README', ''],
  ['.profile', '.profile', ''],
])('%s is renamed as %j and keeps %j', (name, stem, suffix) => expect(splitName(name)).toEqual({ stem, suffix }));

it.each([
  ['My.Scan.JPEG', 'image/jpeg', 'jpg'],
  ['scan', 'application/pdf', 'pdf'],
  ['Squat.GIF', 'image/gif', 'gif'],
])('%s of type %s has the extension %s', (name, type, extension) => {
  expect(extensionOf({ name, type })).toBe(extension);
});

it.each([
  [' Invoice ', 'pdf', 'Invoice.pdf'],
  ['Invoice.PDF', 'pdf', 'Invoice.PDF'],
  ['pdf notes', 'pdf', 'pdf notes'],
  ['photo.JPEG', 'jpg', 'photo.JPEG'],
  ['notes', '', 'notes'],
])('%j with the extension %j is uploaded as %j', (name, extension, expected) => {
  expect(uploadName(name, extension)).toBe(expected);
});

it.each([
  ['Invoice.PDF', 'Invoice.PDF'],
  ['pdf notes', 'pdf notes.pdf'],
])('the PDF %j is saved as %j', (public_filename, expected) => {
  expect(downloadName(new SharedDocument({ public_filename, extension: 'pdf' }))).toBe(expected);
});
