/*
 * Checks the plain functions behind the staff form and the pay rates, without rendering a
 * component. The first group turns members and forms into payloads and information rows; the
 * second proposes a rate that follows another and runs the rules on it. `TODAY` is passed in, so
 * the rate cases do not depend on the clock.
 */
import { describe, expect, it, vi } from 'vitest';
import { Trainer, TrainerRate } from '#core/models/account/trainer';
import { isRatePossible, proposeRate, rateRules } from './pay-rate';
import { cardsOf } from '#core/ui/settings/cards';
import { informationRows } from './information-rows';
import { change, NEW_STAFF } from './permissions';
import { StaffForm, staffForm, staffPayload } from './staff-form';

describe('the staff record', () => {
  // In the third case the option asks for a password but the login is off; `setsPassword` needs
  // both.
  it.each<[Partial<StaffForm>, string | undefined]>([
    [{ trainer_password_option: 'set_password' }, 'typed-before'],
    [{ trainer_password_option: 'send_invitation' }, undefined],
    [{ trainer_password_option: 'set_password', permissions: change(NEW_STAFF, 'LOGIN', false) }, undefined],
  ])('sends a password only where one is asked for (%#)', (changes, password) => {
    expect(staffPayload({ ...staffForm(), password: 'typed-before', ...changes }, undefined).password).toBe(password);
  });

  // `staffForm` takes these four fields as loaded, so a null does not turn into an empty string.
  it('sends back what was stored as null', () => {
    const stored = { avatar_color: null, mobile: null, notes: null, address: null };
    const member = new Trainer({ id: '7', ...stored });
    expect(staffPayload(staffForm(member), '7')).toMatchObject(stored);
  });

  // A date of "0" counts as none: the first email is offered and no "Activated" row appears.
  it.each([
    ['0', ['Send activation email']],
    ['2026-03-01', ['Resend activation email', 'Activated']],
  ])('with "%s" for the dates of its login shows %j', (date, labels) => {
    const stored = { login_enabled: 1, sent_activation_email_date: date, activation_date: date };
    const member = new Trainer({ id: '7', ...stored });
    const rows = cardsOf(informationRows(member, vi.fn()), staffForm(member)).flatMap((card) => card.rows);
    expect(rows.map(({ label }) => String(label)).filter((label) => /activat/i.test(label))).toEqual(labels);
  });

  it('sends the birthday in three forms', () => {
    const payload = staffPayload({ ...staffForm(), birthday: '1990-03-05' }, '7');
    // With an id an empty start date goes out as null; for a new member it would be an empty
    // string.
    expect(payload).toMatchObject({
      birthday: '1990-03-05',
      birthday_date: '5 March',
      birthday_year: '1990',
      enrollment_date: null,
    });
  });
});

describe('a pay rate', () => {
  const TODAY = '2026-03-10';
  const after = (start_date: string) => proposeRate('7', 'salary', { start_date, end_date: '' } as TrainerRate, TODAY);

  // A rate that began today or yesterday cannot be followed yet, one that began two days ago can.
  it.each([
    ['2026-03-10', false],
    ['2026-03-09', false],
    ['2026-03-08', true],
  ])('can follow one from %s: %s', (start, isPossible) => expect(isRatePossible(after(start), TODAY)).toBe(isPossible));

  it.each([
    [{ rate: null }, ['rate']],
    [{ rate: '0.00' }, ['rate']],
    [{ end_date: '2026-03-09' }, ['end_date']],
    [{ end_date: TODAY }, []],
  ])('with %j is wrong in %j', (changes, fields) => {
    // The rate of 20 makes the proposal valid, so a case can break only what it changes.
    const form = { ...after('2026-01-01'), rate: 20, ...changes };
    const broken = rateRules('end_date' in changes).filter(({ isBroken }) => isBroken(form));
    expect(broken.map(({ field }) => field)).toEqual(fields);
  });
});
