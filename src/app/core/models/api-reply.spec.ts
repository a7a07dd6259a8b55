/*
 * Pins down how a server reply is read: first which replies are refused whatever the caller
 * expects, then which pass under each expectation, and last what a load returns. The first two
 * tables go straight to `judge`. The last goes through `dataOf`, with the reply as it is or
 * wrapped by `orNone` or `orEmpty`.
 */
import { dataOf } from '../state/loaded-state';
import { anything, ApiReply, content, judge, orEmpty, orNone } from './api-reply';

/**
 * Puts the same member in `result` and in `data`, with `message` naming it. The envelope is spread
 * last, so it can add an `error` or replace one of the three.
 */
const note = (member: unknown, envelope: object = {}): ApiReply => ({
  result: { client_note: member },
  message: 'client_note',
  data: member,
  ...envelope,
});

test.each<[string, ApiReply, told: string]>([
  ['an error of the envelope', { error: 'No permission' }, 'No permission'],
  ['an error beside a success', note({ success: 1 }, { error: 'Sold out' }), 'Sold out'],
  ['an error in the member', note({ error: 'Too long' }), 'Too long'],
  ['errors in the member', note({ errors: ['Too long', 'Too late'] }), 'Too long\nToo late'],
  ['an error in success', note({ success: { error: 'Refused' } }), 'Refused'],
  ['an error in result', { result: { success: 1, error: 'They overlap' } }, 'They overlap'],
  ['a marked error with its text inside', note({ error: 'Too long' }, { error: 1 }), 'Too long'],
  ['a marked error with its text as message', { error: 1, message: 'Sold out' }, 'Sold out'],
  ['an error with markup', { error: 'Can&#39;t do that:<br/>sold out' }, "Can't do that:\nsold out"],
  ['no result', { message: 'client_note' }, ''],
  ['a result that is 0', { result: 0 } as unknown as ApiReply, ''],
  ['a denied success', note({ success: 0, id: '7' }), ''],
  ['a denied success as text', note({ success: '0' }), ''],
  ['a success denied beside the member', { result: { success: false }, message: 'client_note' }, ''],
  ['a success denied in the envelope', note([], { success: false }), ''],
])('whatever is expected, %s is a refusal', (_, reply, told) => {
  // A refusal must not depend on the expectation, so each reply is judged under all four. Rows
  // without a text still require `error` to be '', not absent.
  for (const expected of [undefined, 'success', 'present', anything] as const) {
    expect(judge(reply, expected)).toMatchObject({ is: 'refused', error: told });
  }
});

// The last column names the expectations that a reply meets. A member that is false meets none,
// while a 0 still passes where nothing is expected.
test.each<[string, ApiReply, passes: string]>([
  ['a true success', note({ success: 1 }), 'nothing success present content'],
  ['a success that is a record', note({ success: { id: '7' }, errors: [] }), 'nothing success present content'],
  ['a success beside the member', { result: { success: 1, client_note: {} } }, 'nothing success'],
  ['a success that is null', note({ success: null, id: '7' }), 'nothing present content'],
  ['a success with a false result of its own', note({ success: 1, result: false }), 'nothing success present content'],
  ['a bare true', { result: true }, 'nothing success'],
  ['a member that is true', note(true), 'nothing present content'],
  ['an empty list', note([]), 'nothing present'],
  ['a missing member', { result: {}, message: 'client_note' }, 'nothing'],
  ['a 0, for nothing to change', note(0), 'nothing'],
  ['a "0"', note('0'), 'nothing'],
  ['a plain false', note(false), ''],
])('%s passes where this is expected', (_, reply, passes) => {
  const expectations = { nothing: undefined, success: 'success', present: 'present', content } as const;
  const passed = Object.entries(expectations).filter(([, expected]) => judge(reply, expected).is === 'done');
  // Filtering keeps the order of the keys above, so a row must name its expectations in that
  // order; '' means that none of them gives 'done'.
  expect(passed.map(([name]) => name).join(' ')).toBe(passes);
});

/** What a load gives, and a look-up where a false `success` says that there is none, or whose refusal is silent. */
test.each<[string, ApiReply, loaded: unknown, none: unknown, silent: unknown]>([
  ['a record', note({ id: '7' }), { id: '7' }, { id: '7' }, { id: '7' }],
  ['a missing member', { result: {}, message: 'client_note' }, [], [], []],
  ['a plain false', note(false), [], [], []],
  ['no result', {}, 'refused', 'refused', []],
  ['a denied success', note({ success: false, id: '7' }), 'refused', { id: '7' }, []],
  ['a denied success with a text', note({ success: false, error: 'Not yours' }), 'refused', 'refused', []],
])('%s that is loaded', (_, reply, ...expected) => {
  // `dataOf` throws on a refusal. Turning that into the word 'refused' lets a row list it beside
  // loaded values.
  const read = (answer: ApiReply | undefined) => {
    try {
      return dataOf(answer);
    } catch {
      return 'refused';
    }
  };
  // For a denied success with the id '7', the plain reply throws, `orNone` gives the record and
  // `orEmpty` an empty list. An error text beside the denial makes `orNone` refuse as well.
  expect([reply, orNone(reply), orEmpty(reply)].map(read)).toEqual(expected);
});
