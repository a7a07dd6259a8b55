/*
 * Creates businesses and their staff with a full set of defaults, over which the caller's details
 * are laid. A business has to exist before its staff, because trainers and logins are filed under
 * it. The country decides currency, phone code, date format and units.
 */
import type { Clock } from '../../engine/clock';
import { BusinessRecord, businessSettings, kioskSettings } from '../../records/business';
import { clientAreaSettings } from '../../records/client-area-settings';
import { countryOf } from '../../records/countries';
import type { Db } from '../../records/db';
import { newTrainer, TrainerRecord } from '../../records/people';
import type { New } from '../../records/table';

/**
 * These three are required because the defaults are built from the country and the web address,
 * and no default stands in for the name.
 */
type Details = Partial<BusinessRecord> & Pick<BusinessRecord, 'business_name' | 'webaddr' | 'country_id'>;

/** A business as it is right after its registration, with what `details` names already changed. */
export function addBusiness(db: Db, details: Details): BusinessRecord {
  // Drawn before the row is added, because a business is its own `business_id` and both members
  // need the same value.
  const id = db.businesses.newId();
  const country = countryOf(details.country_id);
  // An unknown country counts as not American: it gets USD, but day-first dates and metric units.
  const isAmerican = country?.iso_code === 'us';
  return db.businesses.add({
    id,
    business_id: id,
    address: '',
    city: '',
    state: '',
    zip: '',
    phone: '',
    phone_code: country?.phone_code ?? '',
    currency: country?.currency ?? 'USD',
    // That of the service's clock.
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    date_format: isAmerican ? 'MM/dd/yyyy' : 'dd/MM/yyyy',
    measurement: isAmerican ? 'imperial' : 'metric',
    payment_gateway: '',
    default_cost: '60.00',
    default_session_duration: 3600,
    default_class_duration: 3600,
    billing_plan: 'Free trial',
    sms_balance: 0,
    logo: '',
    closed: 0,
    related_business_ids: [],
    settings: businessSettings(),
    client_area_settings: { ...clientAreaSettings(), siteurl: `https://${details.webaddr}.example` },
    kiosk_settings: kioskSettings(),
    sign_up_fields: [],
    default_form: { questions: '[]' },
    notification_settings: {},
    ...details,
  });
}

type StaffDetails = Partial<New<TrainerRecord>> & Pick<TrainerRecord, 'first_name' | 'last_name' | 'email'>;

/** A staff member; with a password hash one who can sign in. */
export function addTrainer(db: Db, clock: Clock, details: StaffDetails, password_hash?: string): TrainerRecord {
  // Details come last and so override the defaults of `newTrainer`.
  const trainer = db.trainers.add({ ...newTrainer(clock.time()), ...details });
  if (password_hash) {
    // Without ownership or the LOGIN permission the login is still stored, but disabled, and
    // `accountsOf` then opens nothing for it.
    const enabled = trainer.is_owner || trainer.permissions.includes('LOGIN') ? 1 : 0;
    // The row names no business, so `db` must be limited to one; otherwise `add` throws.
    db.logins.add({ email: trainer.email, password_hash, person_id: trainer.id, enabled });
  }
  return trainer;
}
