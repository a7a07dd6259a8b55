/*
 * Checks that the next forced form is chosen by order once forms without content are dropped.
 */
import { ClientForm } from '#core/models/forms/client-forms';
import { nextForcedForm } from './forced-forms';

const form = (id: string, order: number, quests_builder_options: object) =>
  ({ id, order, quests_builder_options }) as ClientForm;

it('asks for forms in their order, and never for an empty one', () => {
  const forms = [
    form('late', 3, { quests_builder_data: '[{"type":"text"}]' }),
    form('signature', 2, { quests_builder_data: '[]', quests_custom_data: [{ type: 'digital_signature' }] }),
    form('empty', 1, { quests_builder_data: '[]', quests_custom_data: [] }),
  ];
  // "empty" has the lowest order but no content. "signature" has no questions, yet its signature
  // counts, so order 2 wins over 3.
  expect(nextForcedForm(forms)?.id).toBe('signature');
  expect(nextForcedForm(forms.slice(2))).toBeUndefined();
});
