import { expect, it } from 'vitest';
import { addQuestion, newOption, optionsResult, withDuplicate } from './question-records';

const options = (...numbers: number[]) => numbers.map((number) => ({ label: '', value: `option-${number}` }));

it('puts a copy before its original, with an id of its own even within one millisecond', () => {
  const questions = addQuestion(addQuestion([], 'header', 5), 'text', 5);
  expect(withDuplicate(questions[1]!, questions, 5).map(({ name }) => name)).toEqual(['text-7', 'text-6']);
});

it('gives a new option no value that is in use', () => {
  expect(newOption(options(1, 3)).value).toBe('option-4');
});

it('drops a default whose option was removed', () => {
  expect(optionsResult('radio-group', options(1, 3), 'option-2').answers).toBeUndefined();
  expect(optionsResult('select', options(1, 3), 'option-3')).toMatchObject({
    answers: 'option-3',
    values: [{ selected: false }, { selected: true }],
  });
});
