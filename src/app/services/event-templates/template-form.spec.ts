/*
 * These tests run templates through templateForm and templateBody and check the body as it would
 * look in a request, then check the duration facts and the list order.
 */
import { expect, test } from 'vitest';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { inListOrder, sizeFacts } from './template-facts';
import { templateBody, templateForm } from './template-form';

const LOOK_UPS = { categories: [{ id: '3' }], locations: [{ id: '4' }] };
/**
 * The trip through JSON drops keys whose value is undefined, so a test sees just what a request
 * would carry.
 */
const sent = (...[opening]: Parameters<typeof templateForm>): unknown =>
  JSON.parse(JSON.stringify(templateBody(templateForm(opening))));

test('a new session template sends nothing that it was never given', () => {
  // The location is the first one looked up. The category stays empty because only a class starts
  // in the first category.
  expect(sent({ template: new SessionTemplate(), ...LOOK_UPS })).toEqual({
    id: null,
    name: '',
    duration_m: 0,
    rate: 0,
    payment_category: '',
    category_id: '',
    location_id: '4',
    enable_booking: 1,
    use_package_membership: 0,
  });
});

test('a class template goes back as it came, with lists that came as JSON text', () => {
  // The duration is in seconds: 90 / 60 rounded down gives 1 minute.
  const template = new ClassTemplate({ id: '1', duration: '90', max_number: '-1', packages: '["8"]' });
  expect(sent({ template, isClass: true, ...LOOK_UPS })).toMatchObject({
    duration_m: 1,
    max_number: null,
    max_number_unlim: 1,
    category_id: '',
    restrict_booking_package_ids: ['8'],
  });
});

// A class rounds 150 seconds down to 2 minutes, while a session keeps 2.5.
test.each([
  [new ClassTemplate({ duration: 30 }), ['0 minute', 0]],
  [new ClassTemplate({ duration: 150, max_number: -1 }), ['2 minutes', 'unlimited']],
  [new SessionTemplate({ duration: 150 }), ['2.5 minutes']],
])('the size on a card: %#', (template, values) =>
  expect(sizeFacts(template).map(({ value }) => value)).toEqual(values),
);

test('of equal orders the later template comes first', () => {
  // Reversed, the ids are 2, 1, 0 with orders 2, 10, 2. The stable sort then gives 2, 0, 1.
  // Compared as text, '10' would come before '2'.
  const templates = ['2', '10', '2'].map((order, id) => new ClassTemplate({ id, order }));
  expect(inListOrder(templates).map(({ id }) => id)).toEqual([2, 0, 1]);
});
