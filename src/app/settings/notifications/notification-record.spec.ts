/*
 * Checks how server records turn into form values, and which e-mail rows a payment gateway
 * disables. The second part runs the real rows through `cardsOf` with a form read from an empty
 * record, so it covers the rows and the reading of the record together.
 */
import { describe, expect, it } from 'vitest';
import { cardsOf } from '#core/ui/settings/cards';
import { emailRows } from './email-rows';
import { getSettingFormat } from './notification-record';

const STORE = 'email_when_buying_from_store';
/**
 * Follows the naming rule of the code under test: the ids of a notice sit beside it under the
 * `_trainer_ids` suffix.
 */
const IDS = `${STORE}_trainer_ids`;

describe('reading the notification record', () => {
  // Each pair is a record and the part of the form it must produce; fields not named are not
  // checked. The id '9' is the owner, so it appears where a record names no recipients.
  it.each([
    [{ [STORE]: '1' }, { [STORE]: true, [IDS]: ['9'] }],
    [{ [STORE]: '[1, "4"]' }, { [STORE]: true, [IDS]: ['1', '4'] }],
    [{ [STORE]: '' }, { [STORE]: false, [IDS]: ['9'] }],
    [{ [STORE]: '0' }, { [STORE]: false }],
    [{ [STORE]: '[broken' }, { [STORE]: false }],
    [{}, { [IDS]: [], email_allow_radio: 'never', restrict_radio: 'time', sms_time_restrict_to: '21:00' }],
    [
      { sms_reminder_prior_hours: 50 },
      { sms_allow_radio: 'reminder_prior_hours', sms_reminder_prior_hours_d: '2', sms_reminder_prior_hours_h: '2' },
    ],
    [
      { email_reminder_prior_hours: '50', email_reminder_before_event_hours: '6' },
      { email_allow_radio: 'reminder_before_event_hours' },
    ],
    [{ sms_time_restrict_from: '08:00:00', sms_time_restrict_to: '21:00:00' }, { restrict_radio: 'default' }],
    [{ email_packages_out: '', email_packages_out_expiry_date: '5' }, { email_packages_out_expiry_date: '1' }],
  ])('%j', (record, form) => expect(getSettingFormat(record, '9')).toMatchObject(form));
});

describe('the e-mail rows', () => {
  it.each([
    ['stripe', []],
    ['gocardless', ['Automatically email notify', 'When a client records']],
    ['', ['Specific day/time', 'Automatically email notify', 'When a client records']],
  ])('that the gateway "%s" disables', (gateway, labels) => {
    const rows = emailRows({ gateway, trainers: [], openTrainerSelection: async () => undefined });
    const off = cardsOf(rows, getSettingFormat({}, '9')).flatMap((card) => card.rows.filter(({ isOff }) => isOff));
    // Each text needs to be only part of a label, but the number and order of the disabled rows
    // must match exactly.
    expect(off.map(({ label }) => label)).toEqual(labels.map((label) => expect.stringContaining(label) as unknown));
  });
});
