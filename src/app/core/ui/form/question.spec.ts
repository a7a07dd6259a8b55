/*
 * Drives the question component through its real DOM and checks both what it shows and what it
 * writes into the record. `show` renders a question, `enter` or a click gives an answer, and
 * `valueOf` reads back what the controls hold. The tests of answers keep hold of the opened
 * question, because the component changes that very object and has no output. Stored answers are
 * rendered with the controls disabled, new ones with them enabled.
 */
import { TestBed } from '@angular/core/testing';
import { wordsOf } from '../../../../testing/words';
import { FormQuestion, FormQuestionType } from '../../models/forms/form-question';
import { openQuestion, submittedAnswers } from '../../rules/questions';
import { QuestionComponent } from './question';

const values = [
  { label: 'One', value: 'a' },
  { label: '<b>Two</b>', value: 'b' },
];

/**
 * Read-only unless told otherwise, like the component itself. `settled` waits for the rendering
 * that follows a later change.
 */
async function show(question: FormQuestion, isDisabled = true) {
  const part = TestBed.createComponent(QuestionComponent);
  part.componentRef.setInput('question', question);
  part.componentRef.setInput('isDisabled', isDisabled);
  await part.whenStable();
  const screen = part.nativeElement as HTMLElement;
  return { screen, settled: () => part.whenStable(), words: wordsOf(screen) };
}

/** What is entered, and the words beside what is ticked. */
const valueOf = (screen: HTMLElement) =>
  [...screen.querySelectorAll<HTMLInputElement>('.control:not(app-date-control), [type=date], :checked:not(option)')]
    .map((field) => (field.matches(':checked') ? wordsOf(field.parentElement!) : field.value))
    .join();

// The single checkbox repeats its title because it puts the title beside each tick instead of in a
// legend, and `values` has two entries. The header is the one kind that isn't required here, hence
// no star.
test.each<[FormQuestionType, string]>([
  ['header', 'Well?'],
  ['text', 'Well? *'],
  ['checkbox', 'Well? * Well? *'],
  ['checkbox-group', 'Well? * One Two'],
  ['radio-group', 'Well? * One Two'],
  ['select', 'Well? * One Two'],
])('a question of kind "%s" reads "%s"', async (type, words) => {
  const { screen } = await show({ type, label: '<i>Well?</i>', required: type !== 'header', values });
  expect(wordsOf(screen)).toBe(words);
});

// In the second row option "a" is preset, yet the prompt is expected to be the selected entry: a
// preset alone doesn't count as an answer. In the last row the first entry is still there and
// selected, but hidden and without text.
test.each([
  ['its placeholder', { placeholder: 'Choose' }, 'Choose', false],
  ['a prompt where an option is preset', { values: [{ ...values[0]!, selected: true }] }, 'Select option', false],
  ['nothing', {}, '', true],
])('a drop-down list begins with %s', async (_, more, prompt, isHidden) => {
  // `more` is spread last so that a row can replace `values`.
  const { screen } = await show(openQuestion({ type: 'select', label: '', values, ...more }), false);
  const first = screen.querySelector('option')!;
  expect([first.textContent, first.disabled, first.hidden, first.selected]).toEqual([prompt, true, isHidden, true]);
});

test('the label of an option keeps its link, and nothing that runs', async () => {
  const label = 'I accept the <a href="https://example.com/terms" onclick="steal()">terms</a>';
  const { screen } = await show({ type: 'checkbox-group', label: '', values: [{ label, value: 'a' }] });
  expect(screen.querySelector('.option a')?.outerHTML).toBe('<a href="https://example.com/terms">terms</a>');
});

// A ticked box is read by the words beside it, so "b" is shown as "Two", while a drop-down list is
// read by its value and stays "b". The time of day is dropped from the date.
test.each<[FormQuestionType, FormQuestion['userData'], string]>([
  ['text', ['Yes'], 'Yes'],
  ['number', [7], '7'],
  ['date', ['2024-03-05 10:00:00'], '2024-03-05'],
  ['checkbox-group', ['b'], 'Two'],
  ['select', ['b'], 'b'],
])('a stored answer of kind "%s" is shown, and cannot be changed', async (type, userData, shown) => {
  const { screen } = await show({ type, label: '', values, userData });
  expect(valueOf(screen)).toBe(shown);
  // `:enabled` also takes the disabled fieldset around a control into account, so this covers
  // controls without a `disabled` attribute of their own.
  expect(screen.querySelectorAll(':is(input, textarea, select):enabled')).toHaveLength(0);
});

test.each<[FormQuestionType, (screen: HTMLElement) => void, unknown]>([
  ['textarea', (screen) => enter(screen, 'textarea', 'Yes'), ['Yes']],
  ['number', (screen) => enter(screen, 'input', '1.5'), [1.5]],
  ['date', (screen) => enter(screen, 'input', '2024-03-05'), ['2024-03-05']],
  ['checkbox-group', (screen) => screen.querySelectorAll('label')[1]!.click(), ['b']],
  ['radio-group', (screen) => screen.querySelectorAll('label')[1]!.click(), ['b']],
  ['select', (screen) => enter(screen, 'select', 'b'), ['b']],
])('an answer of kind "%s" goes into the record, and stays when it is shown again', async (type, answer, stored) => {
  const question = openQuestion({ type, label: '', values });
  const { screen, settled } = await show(question, false);
  answer(screen);
  await settled();
  // The record is read back through `submittedAnswers`, which gives the answer as a list, with
  // numbers as numbers and not as text.
  const [answered] = submittedAnswers([question]);
  expect(answered?.userData).toEqual(stored);
  // The submitted record is opened again in a second component, which has to show the same as the
  // first.
  expect(valueOf((await show(openQuestion(answered!), false)).screen)).toBe(valueOf(screen));
});

test('a number is stored as the field shows it once it is left', async () => {
  const question = openQuestion({ type: 'number', label: '' });
  const { screen } = await show(question, false);
  enter(screen, 'input', '1,200.50');
  const field = screen.querySelector('input')!;
  // Typing has already stored 1200.5. Leaving the field writes that number back as text, so the
  // comma and the last zero go.
  field.dispatchEvent(new Event('blur'));
  expect([question.userData, field.value]).toEqual([1200.5, '1200.5']);
});

test('a number is not written over while it is typed', async () => {
  const { screen, settled } = await show(openQuestion({ type: 'number', label: '' }), false);
  const field = screen.querySelector('input')!;
  enter(screen, 'input', '1');
  // Set without an event, so the record still holds 1. If the component wrote the stored number
  // back after the change, the field would read "1" instead of "1.0".
  field.value = '1.0';
  await settled();
  expect(field.value).toBe('1.0');
});

function enter(screen: HTMLElement, selector: string, value: string): void {
  const field = screen.querySelector<HTMLInputElement>(selector)!;
  field.value = value;
  // Both events are needed: text and number fields store on `input`, the drop-down list on
  // `change`. These events don't bubble, so they are sent to the field itself.
  for (const event of ['input', 'change']) field.dispatchEvent(new Event(event));
}
