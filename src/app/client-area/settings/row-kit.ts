import { nameHtml } from '#core/format/markup';
import { Choices } from '#core/models/settings/client-area-settings';
import { Accessor, rowsFor } from '#core/ui/settings/rows';
import { SettingsForm, Switches } from './settings-form';

export const kit = rowsFor<SettingsForm>();

/** One of the form's own switches, as the source of a row. */
export const switchOf = (name: keyof Switches): Accessor<SettingsForm, boolean> => ({
  get: ({ switches }) => switches[name],
  set: ({ switches }, isOn) => (switches[name] = isOn),
});

export const inverseOf = (
  field: 'disabled' | 'allow_clients_book_without_approval',
): Accessor<SettingsForm, boolean> => ({
  get: (form) => !form[field],
  set: (form, isOn) => (form[field] = !isOn),
});

/** In ascending order of their keys. */
export const choicesOf = (choices?: Choices) =>
  Object.entries(choices ?? {})
    .sort(([a], [b]) => a.localeCompare(b, 'en', { numeric: true }))
    .map(([id, name]) => ({ id, name: nameHtml(name) }));

/** Numbers to choose from. The stored one is always among them. */
export const numberChoices = (numbers: readonly (string | number)[], stored: unknown) =>
  [...new Set([...numbers, stored].map(Number).filter(Boolean))]
    .sort((a, b) => a - b)
    .map((number) => ({ id: String(number), name: String(number) }));
