/*
 * Checks the pure functions that turn a package id and a branding reply into a brand and its style
 * variables. Literal inputs go through `brandNameOf`, `rgba`, `brandOf` and `brandVariables`, with
 * no service or page involved. The cases share one reply, which they spread and override where
 * they need something else.
 */
import { BrandAnswer, brandNameOf, brandOf, brandVariables, rgba } from './brand';

const answer: BrandAnswer = {
  brand_pt_id: '5',
  signin_logo: '/logo.png',
  main_color: '#abc',
  signin_fonts_color: '#111',
  signin_background_color: '#abc',
  css_template: '',
};

// The id that ends in a dot has an empty last part, so it falls back to the default name just as a
// missing id does.
it.each([
  ['com.example.PELLARD', 'pellard'],
  ['Ravik', 'ravik'],
  ['com.example.', 'quenby'],
  [undefined, 'quenby'],
])('the package %s belongs to the brand %s', (packageId, name) => {
  expect(brandNameOf(packageId)).toBe(name);
});

it.each([
  ['#abc', 'rgba(170,187,204,0.65)'],
  ['#c8102e', 'rgba(200,16,46,0.65)'],
])('%s becomes %s', (color, text) => {
  expect(rgba(color, 0.65)).toBe(text);
});

it.each([
  [1, '1', true],
  ['0', '0', false],
  [undefined, undefined, false],
])('reads its switches %j and %j as %s', (disallow_clients_signup, sso_login_enabled, isOn) => {
  const options = { app_settings: { disallow_clients_signup }, sso_for_clients: { sso_login_enabled } };
  expect(brandOf('x', { ...answer, ...options })).toMatchObject({
    isClientSignupDisabled: isOn,
    isSsoLoginEnabled: isOn,
  });
});

// Both colours are `#abc` in the shared reply, so the template alone decides the outcome here.
it('only a dark brand has a sign-in background, and may have one colour for both', () => {
  const [light, dark] = [brandOf('x', answer), brandOf('x', { ...answer, css_template: 'dark' })];
  expect([light.isMainSameLogin, dark.isMainSameLogin]).toEqual([false, true]);
  expect(brandVariables(light)).not.toHaveProperty('--login-background');
  expect(brandVariables(dark)).toHaveProperty('--login-background', '#abc');
});

// Only the listed variables are compared. The black booking header shows that a brand's own entry
// replaces the general one, which would be `#abc`.
it.each([
  ['pellard', { '--brand-label-color': '#111', '--booking-header': '#abc' }],
  ['ravik', { '--footer-background': '#abc', '--tab-bar-background': '#abc', '--footer-selected-color': '#111' }],
  [
    'ostwin',
    { '--booking-header': '#000000', '--tab-bar-background': 'rgba(170,187,204,0.65)', '--link-color': '#abc' },
  ],
  ['marrowby', { '--gray-background': '#C6C8CA', '--brand-color': '#abc' }],
])('%s has colours of its own', (name, variables) => {
  expect(brandVariables(brandOf(name, answer))).toMatchObject(variables);
});
