/*
 * Shapes form records and a business's vaccine settings into answers. A form's closing blocks are
 * built once and then placed both in a list and under keys of their own, so the two places cannot
 * disagree.
 */
import type { BusinessRecord } from '../../records/business';
import type { FormDefinition, FormRecord } from '../../records/forms';
import { allPreferences } from '../../records/people';

/** A form as it travels. Its closing blocks stand in two places, and either may be read. */
export function formOptions({ questions, signature_label, preferences_label }: FormDefinition) {
  // The test is for undefined, so even an empty label makes a block. A missing label gives false,
  // which the list filters out and the single key replaces with an empty text.
  const signature = signature_label !== undefined && { type: 'digital_signature', label: signature_label };
  const preferences = preferences_label !== undefined && {
    type: 'communication_preferences',
    label: preferences_label,
    preferences: allPreferences(1),
  };
  return {
    quests_builder_data: questions,
    quests_custom_data: [signature, preferences].filter(Boolean),
    exist_signature: signature || '',
    exist_communication_preferences: preferences || '',
  };
}

export const formAnswer = ({
  id,
  name,
  order,
  enable_new_members,
  enable_existing_members,
  definition,
}: FormRecord) => ({
  id,
  name,
  order,
  enable_new_members,
  enable_existing_members,
  quests_builder_options: formOptions(definition),
});

/** The three switches travel as texts. */
export function vaccineSettings(business?: BusinessRecord) {
  // Without a business or its settings the names come from an empty object, so the switches all
  // read '0'.
  const { enable_vaccine_verification, display_vaccination_on_sign_up, display_vaccination } = business?.settings ?? {};
  return {
    enable_vaccine_verification: enable_vaccine_verification ? '1' : '0',
    display_vaccination_on_sign_up: display_vaccination_on_sign_up ? '1' : '0',
    display_vaccination: display_vaccination ? '1' : '0',
  };
}
