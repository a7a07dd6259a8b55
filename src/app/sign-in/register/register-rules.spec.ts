import { AppConstants } from '#core/base/app-constants';
import { Country } from '#core/models/account/country';
import { SignupUser } from '#core/models/account/signup-user';
import { REGISTER_RULES, webAddressOf } from './register-rules';

const { ALL_FIELDS_REQUIRED_MESSAGE: REQUIRED, INVALID_EMAIL_MESSAGE: BAD_EMAIL } = AppConstants;
const LENGTH = 'Password must be between 8 and 32 characters';
const ADDRESS = 'Invalid client area website. Try again';
const GOOD = {
  ...{ first: 'Ann', last: 'Lee', email: 'ann@lee.com', password: 'evening-run', phone: '1' },
  ...{ webaddr: 'AnnLee1', country_id: Country.NEW_ZEALAND, currency: 'NZD' },
};

describe('a registration', () => {
  it.each([
    [undefined, {}],
    [REQUIRED, { phone: ' ', email: 'x', password: 'x', webaddr: '&' }],
    [REQUIRED, { country_id: Country.AUSTRALIA }],
    [REQUIRED, { country_id: Number(Country.AUSTRALIA) as unknown as string }],
    [undefined, { country_id: Country.AUSTRALIA, state: 'Victoria' }],
    [BAD_EMAIL, { email: 'ann@lee.com ', password: 'x', webaddr: '&' }],
    [LENGTH, { password: '1234567', webaddr: '&' }],
    [undefined, { password: '12345678' }],
    [undefined, { password: 'x'.repeat(32) }],
    [LENGTH, { password: 'x'.repeat(33) }],
    [ADDRESS, { webaddr: 'fit&co' }],
    [ADDRESS, { webaddr: 'ännlee' }],
  ])('says %j to %j', (message, changes) => {
    const user = new SignupUser({ ...GOOD, ...changes });
    expect(REGISTER_RULES.find(({ isBroken }) => isBroken(user))?.message).toBe(message);
  });
});

describe('the address of a client area', () => {
  it.each([
    ['annlee', {}],
    ['annlee', { business_name: '  ' }],
    ['fit&co', { business_name: 'Fit & Co' }],
  ])('is %j for %j', (address, names) => {
    expect(webAddressOf(new SignupUser({ ...GOOD, ...names }))).toBe(address);
  });
});
