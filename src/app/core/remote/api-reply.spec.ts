/*
 * Runs tables of server answers through judge and compares the verdicts. The first table reads
 * each answer as success and as result and checks the text of a refusal; the second lists which of
 * the five readings accept an answer. The third passes answers through orNone and orEmpty before
 * dataOf, to show what a caller ends up with.
 */
import { dataOf } from '../state/loaded-state';
import { ApiReply, judge, orEmpty, orNone, Reading } from './api-reply';

/**
 * Gives the envelope with data already filled in, as judge reads the member from there and does
 * not look it up by message. The envelope's own members come last, so a case can add an error or
 * replace a part.
 */
const note = (member: unknown, envelope: object = {}): ApiReply => ({
  result: { client_note: member },
  message: 'client_note',
  data: member,
  ...envelope,
});
const list = note([{ id: '1' }]);

/** An answer, and how it reads where success must be said, and where any result will do. "done", or the refusal's text. */
const cases: [string, ApiReply | null | undefined, success: string, answer: string][] = [
  ['success in the member', note({ success: 1 }), 'done', 'done'],
  ['success as a record', note({ success: { id: '7' } }), 'done', 'done'],
  ['success beside the member', { result: { success: 1, client_note: {} }, message: 'client_note' }, 'done', 'done'],
  ['a bare true', { result: true }, 'done', 'done'],
  ['rows', list, '', 'done'],
  ['an empty list of errors', note({ success: 1, errors: [] }), 'done', 'done'],
  ['no result', {}, '', ''],
  ['a success denied without a word', note({ success: 0 }), '', ''],
  ['an error of the envelope', { error: 'No permission' }, 'No permission', 'No permission'],
  ['an error beside a success', note({ success: 1 }, { error: 'Sold out' }), 'Sold out', 'Sold out'],
  ['an error in the member', note({ error: 'Too long' }), 'Too long', 'Too long'],
  ['errors in the member', note({ errors: ['Too long', 'Too late'] }), 'Too long\nToo late', 'Too long\nToo late'],
  ['an error in success', note({ success: { error: 'Refused' } }), 'Refused', 'Refused'],
  ['an error in result', { result: { success: 1, error: 'They overlap' } }, 'They overlap', 'They overlap'],
  ['a marked error with its text inside', note({ error: 'Too long' }, { error: 1 }), 'Too long', 'Too long'],
  ['a marked error with its text as message', { error: 1, message: 'Sold out' }, 'Sold out', 'Sold out'],
  ['the end of the session', undefined, 'ended', 'ended'],
];

test.each(cases)('%s', (_, reply, success, answer) => {
  // A refusal gives its text, so an empty string means refused without a word. With error 1 in the
  // envelope and "Too long" in the member, the number has no text and the first text found is "Too
  // long".
  const read = (expected: 'success' | 'result') => {
    const verdict = judge(reply, expected);
    return verdict.is === 'refused' ? verdict.error : verdict.is;
  };
  expect([read('success'), read('result')]).toEqual([success, answer]);
});

// A denial or an error fails even the reading any. Null is no denial: with success null the answer
// only fails the reading success. An empty list is there, so it passes present, but has nothing to
// read, so it fails member.
test.each<[string, ApiReply, passes: Reading[]]>([
  ['a member with success', note({ success: 1 }), ['success', 'present', 'member', 'result', 'any']],
  ['a member that is plain true', note(true), ['present', 'member', 'result', 'any']],
  ['a bare true', { result: true }, ['success', 'result', 'any']],
  ['an empty list', note([]), ['present', 'result', 'any']],
  ['an empty record', note({}), ['present', 'result', 'any']],
  ['a member that is false', note(false), ['result', 'any']],
  ['a member that is false as text', note('0'), ['result', 'any']],
  ['a missing member', { result: {}, message: 'client_note' }, ['result', 'any']],
  ['no result', {}, ['any']],
  ['a success that is null', note({ success: null, id: '7' }), ['present', 'member', 'result', 'any']],
  ['a denied success', note({ success: 0, id: '7' }), []],
  ['a denied success as text', note({ success: '0' }), []],
  ['a success denied beside the member', { result: { success: false }, message: 'client_note' }, []],
  ['a denied result', { result: false } as unknown as ApiReply, []],
  ['a result denied in the member', note({ result: false }), []],
  ['an error in the member', note({ error: 'Too long' }), []],
])('the readings that accept %s', (_, reply, passes) => {
  const readings = ['success', 'present', 'member', 'result', 'any'] as const;
  // The filter keeps the order of the readings, so each row must list them in that order too.
  expect(readings.filter((reading) => judge(reply, reading).is === 'done')).toEqual(passes);
});

/** What a load gives, and a look-up where a false `success` says that there is none, or whose refusal is silent. */
test.each<[string, ApiReply, loaded: unknown, none: unknown, silent: unknown]>([
  ['a record', note({ id: '7' }), { id: '7' }, { id: '7' }, { id: '7' }],
  ['a missing member', { result: {}, message: 'client_note' }, [], [], []],
  ['no result', {}, 'refused', 'refused', []],
  ['a denied success', note({ success: false, id: '7' }), 'refused', { id: '7' }, []],
  ['a denied success with a text', note({ success: false, error: 'Not yours' }), 'refused', 'refused', []],
])('%s that is loaded', (_, reply, ...expected) => {
  const read = (answer: ApiReply | undefined) => {
    try {
      return dataOf(answer);
    } catch {
      return 'refused';
    }
  };
  // The three answers line up with the columns loaded, none and silent. For a false success with
  // id 7, dataOf throws; orNone blanks the success, which leaves the id; orEmpty puts an empty
  // result in its place, which loads as an empty list. With a text beside the false success,
  // orNone leaves the refusal as it is.
  expect([reply, orNone(reply), orEmpty(reply)].map(read)).toEqual(expected);
});
