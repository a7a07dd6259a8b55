import type { BusinessRecord } from '../../records/business';
import type { Db } from '../../records/db';
import type { ClientRecord } from '../../records/people';

/** Fields that a business may add to the sign-up of its clients, besides the fields of its own. */
export const SIGN_UP_FIELDS = {
  phone1: { name: 'Mobile phone', type: 'tel' },
  phone2: { name: 'Other phone', type: 'tel' },
  address: { name: 'Address' },
  city: { name: 'City' },
  state: { name: 'State' },
  zip: { name: 'Postcode' },
  gender: { name: 'Gender' },
  birthday: { name: 'Birthday' },
  occupation: { name: 'Occupation' },
  emergency_contact: { name: 'Emergency contact' },
  goals: { name: 'Goals' },
  injuries: { name: 'Injuries' },
  medical_conditions: { name: 'Medical conditions' },
} satisfies Partial<Record<keyof ClientRecord | 'birthday', { name: string; type?: string }>>;

/** The chosen ones, own fields as "custom_field[id]". Names and password are always asked and not among them. */
export function chosenSignUpFields(db: Db, { sign_up_fields }: BusinessRecord) {
  return Object.fromEntries(
    sign_up_fields.flatMap(({ key, mandatory }) => {
      const own = /^custom_field\[(\w+)\]$/.exec(key)?.[1];
      const field = own ? labelOf(db, own) : SIGN_UP_FIELDS[key as keyof typeof SIGN_UP_FIELDS];
      return field ? [[key, { ...field, mandatory }]] : [];
    }),
  );
}

function labelOf(db: Db, id: string): { name: string } | undefined {
  const field = db.custom_fields.get(id);
  return field && { name: field.label };
}
