import { SignupClientData } from '#core/models/account/signup-client-data';
import { clientInfoOf, Entries, signUpFields, signUpRules, signUpSteps } from './sign-up-rules';

const data = new SignupClientData({
  custom_sign_up_fields: {
    gender: { name: 'Gender', mandatory: 1 },
    birthday: { name: 'Birthday', mandatory: '0' },
    'custom_field[12]': { name: 'Shoe size', mandatory: 1 },
  },
});
const entries: Entries = {
  firstname: 'Nora',
  lastname: 'Bell',
  email: 'nora@bell.test',
  password: 'evening-run',
  gender: 'Not applicable',
  birthday: '',
  'custom_field[12]': '39',
};

describe('a sign-up', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 2, 2, 9), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  it.each<[string, Entries, string[]]>([
    ['all is well', {}, []],
    ['a mandatory field is empty', { lastname: ' ', 'custom_field[12]': null }, ['lastname', 'custom_field[12]']],
    ['the birthday is today', { birthday: '2026-03-02' }, []],
    ['the birthday is tomorrow', { birthday: '2026-03-03' }, ['birthday']],
    ['the email is none', { email: 'nora' }, ['email']],
    ['the password has 7 letters', { password: '1234567' }, ['password']],
    ['the password has 8 letters', { password: '12345678' }, []],
    ['the password has 32 letters', { password: 'x'.repeat(32) }, []],
    ['the password has 33 letters', { password: 'x'.repeat(33) }, ['password']],
  ])('when %s', (_, changes, marked) => {
    const form = { ...entries, ...changes };
    const broken = signUpRules(signUpFields(data)).filter((rule) => rule.isBroken(form));
    expect(broken.map(({ field }) => field)).toEqual(marked);
  });
});

it('sends the fields of the business by their keys, and its own ones by their ids', () => {
  expect(clientInfoOf('7', entries, data)).toEqual({
    firstname: 'Nora',
    lastname: 'Bell',
    email: 'nora@bell.test',
    password: 'evening-run',
    gender: 'Not applicable',
    birthday: null,
    custom_field: { 12: '39' },
    pt_id: '7',
    first: 'Nora',
    last: 'Bell',
    password2: 'evening-run',
    exist_communication_preferences: '',
    quests_builder_answer: '[]',
  });
});

it.each([
  [[], '', ['/client-signup']],
  [[], [], ['/client-signup']],
  [[], { label: '' }, ['/client-signup', '/client-signup/communication-pref']],
  [['a', 'b'], undefined, ['/client-signup', '/client-signup/client-form a', '/client-signup/client-form b']],
])('with the forms %j and preferences %j it has the screens %j', (ids, preferences, screens) => {
  const steps = signUpSteps(
    ids.map((id) => ({ id })),
    preferences as SignupClientData['communication_preferences'],
  );
  expect(steps.map(({ path, formId }) => [path, formId].filter(Boolean).join(' '))).toEqual(screens);
});
