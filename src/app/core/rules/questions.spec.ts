import { FormQuestion, FormQuestionType } from '../models/forms/form-question';
import { checkQuestions, openQuestion, parseQuestsBuilderOptions, signupAnswers, submittedAnswers } from './questions';

const values = [
  { label: 'One', value: 'a' },
  { label: 'Two', value: 'b', selected: true },
  { label: 'Three', value: 'c', selected: true },
];
const question = (type: FormQuestionType, more: Partial<FormQuestion> = {}): FormQuestion => ({
  type,
  label: 'Well?',
  required: true,
  values: values.map((option) => ({ ...option })),
  ...more,
});
const ticks = ({ values = [] }: FormQuestion) => values.filter(({ selected }) => selected).map(({ value }) => value);

describe('A form', () => {
  const questions = [{ type: 'text', label: 'Tab\there,\nnew line' }];
  const unescaped = JSON.stringify(questions).replace('\\t', '\t').replace('\\n', '\n');
  const signature = { type: 'digital_signature', label: 'Sign' };
  const preferences = { type: 'communication_preferences', label: 'Write to me' };

  it.each([
    ['JSON text', JSON.stringify({ quests_builder_data: unescaped }), 1],
    ['an object', { quests_builder_data: questions }, 1],
    ['nothing readable', '{', 0],
    ['nothing', null, 0],
  ])('is read from %s', (_, definition, count) => {
    expect(parseQuestsBuilderOptions(definition).questions).toHaveLength(count);
  });

  it.each([
    ['its list of blocks', { quests_custom_data: [preferences, { ...signature, label: 'Old' }, signature] }],
    ['members of their own', { exist_signature: signature, exist_communication_preferences: preferences }],
  ])('has its extra blocks from %s', (_, definition) => {
    expect(parseQuestsBuilderOptions(definition)).toMatchObject({ signature, preferences });
  });

  it('may have no extra blocks', () => {
    const form = parseQuestsBuilderOptions({ exist_signature: '', exist_communication_preferences: '' });
    expect([form.signature, form.preferences]).toEqual([undefined, undefined]);
  });
});

it.each([[''], [[]], [{}], [null]])('A form whose blocks come as %j asks for no signature', (empty) => {
  const form = { quests_custom_data: empty, exist_signature: empty, exist_communication_preferences: empty };
  expect(parseQuestsBuilderOptions(form)).toEqual({ questions: [] });
});

describe('A question is opened', () => {
  it.each<[string, FormQuestion, unknown]>([
    ['a text of a submission', question('text', { userData: ['Yes'] }), 'Yes'],
    ['a text of a sign-up', question('textarea', { userData: 'Yes' }), 'Yes'],
    ['a number', question('number', { userData: [7] }), 7],
    ['a date that was answered', question('date', { userData: '2024-03-05' }), '2024-03-05'],
    ['a stored date with its time', question('date', { userData: ['2024-03-05 23:30:00'] }), '2024-03-05'],
    ['a date that is none', question('date', { userData: ['soon'] }), null],
  ])('with the entry of %s', (_, stored, entry) => {
    expect(openQuestion(stored).userData).toBe(entry);
  });

  it.each<[string, FormQuestion, unknown]>([
    ['the last preset radio button', question('radio-group'), 'c'],
    ['the stored radio button', question('radio-group', { userData: ['a'], answers: 'b' }), 'a'],
    ['no preset entry of a list', question('select', { answers: 'b' }), null],
    ['the stored entry of a list', question('select', { userData: ['a'] }), 'a'],
  ])('with %s', (_, stored, choice) => {
    expect(openQuestion(stored).answers).toBe(choice);
  });

  it('with the stored ticks, and not the preset ones', () => {
    expect(ticks(openQuestion(question('checkbox-group')))).toEqual([]);
    expect(ticks(openQuestion(question('checkbox-group', { userData: ['a', 'c'] })))).toEqual(['a', 'c']);
  });

  it('as a copy', () => {
    const stored = question('checkbox');
    openQuestion(stored).values![0]!.selected = true;
    expect(stored).toEqual(question('checkbox'));
  });
});

describe('An answer is missing', () => {
  it.each<[string, FormQuestion, boolean]>([
    ['no text', question('text', { userData: '' }), true],
    ['a number 0', question('number', { userData: 0 }), false],
    ['no tick', question('checkbox-group', { values: [] }), true],
    ['no choice', question('select', { answers: null }), true],
    ['an optional text', question('text', { required: false }), false],
    ['a heading', question('header'), false],
    ['a text', question('textarea', { userData: 'Yes' }), false],
    ['a tick', question('checkbox'), false],
    ['a choice', question('radio-group', { answers: 'a' }), false],
  ])('%s', (_, answered, isMissing) => {
    expect(checkQuestions([answered])).toBe(!isMissing);
    expect(answered.isInValidAnswer).toBe(isMissing);
  });
});

describe('Answers are stored', () => {
  const answered = [
    question('header'),
    question('text', { userData: 'Yes' }),
    question('number', { userData: 7 }),
    question('date', { userData: null }),
    question('checkbox-group'),
    question('select', { answers: 'b' }),
    question('radio-group', { answers: null }),
    question('select', { answers: 'gone' }),
  ].map((one) => ({ ...one, isInValidAnswer: false }));
  const userData = (questions: FormQuestion[]) => questions.map((one) => one.userData);

  it('as lists, in a submission', () => {
    const stored = submittedAnswers(answered);
    expect(userData(stored)).toEqual([undefined, ['Yes'], [7], [''], ['b', 'c'], ['b'], [null], ['gone']]);
    expect(stored[1]).toEqual(question('text', { userData: ['Yes'] }));
  });

  it('as they are entered, in a sign-up', () => {
    const stored = signupAnswers(answered);
    expect(userData(stored)).toEqual([undefined, 'Yes', 7, null, ['b', 'c'], ['b'], [], []]);
    expect(stored[4]?.checked).toEqual([false, true, true]);
  });
});
