/*
 * Checks when the terms control asks for consent, when it accepts by itself, and whose terms it
 * loads. `open` serves a prepared answer, renders the control and returns ways to read its words,
 * its `model` and the requests made. Most checks poll, since the terms arrive after the first
 * rendering.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { noNetwork, serve } from '../../../../testing/service';
import { wordsOf } from '../../../../testing/words';
import { TermsPlace } from '../../models/services/terms-place';
import { StorageService } from '../../storage/storage.service';
import { TcControlComponent } from './tc-control';

const SIGNUP = TermsPlace.CLIENT_SIGNUP;
const refusal = () => Response.json({ error: 'No such business' });

beforeEach(() => TestBed.configureTestingModule({ providers: [provideRouter([]), provideIonicAngular()] }));
afterEach(() => localStorage.clear());

async function open(answer: unknown, inputs: object = { ptId: '7' }) {
  // Both actions get the same answer, so a test doesn't depend on which of them the control asks
  // for.
  const asked = serve({ signup_client_data: answer, my_website_settings: answer });
  const control = TestBed.createComponent(TcControlComponent);
  // Inputs that aren't named stay unset: passing an empty object means there is no `ptId`.
  for (const [name, value] of Object.entries(inputs)) control.componentRef.setInput(name, value);
  await control.whenStable();
  const screen = control.nativeElement as HTMLElement;
  return { asked, screen, isAccepted: () => control.componentInstance.model(), read: () => wordsOf(screen) };
}

// Without terms for this place there is nothing to agree to, so the control shows nothing and
// accepts. After a refusal it must not accept, because it can't know whether there are terms.
test.each([
  ['a list with the place', { terms_conditions_options: [SIGNUP] }, 'I accept the Terms & Conditions *', false],
  ['the JSON text of one', { terms_conditions_options: `["${SIGNUP}"]` }, 'I accept the Terms & Conditions *', false],
  ['other places', { terms_conditions_options: [TermsPlace.PURCHASING_PRODUCT] }, '', true],
  ['no places', { terms_conditions_options: null }, '', true],
  ['no data', undefined, '', true],
  ['a refusal', refusal, 'Terms & Conditions: No such business Try again', false],
])('with %s it asks, or accepts by itself', async (_, answer, words, isAccepted) => {
  const control = await open(answer);
  // Words and acceptance are compared together: an empty text alone could also mean that nothing
  // has loaded yet.
  await expect.poll(() => [control.read(), control.isAccepted()]).toEqual([words, isAccepted]);
});

test('terms that did not load are asked for again', async () => {
  // Taken one per request: the first attempt fails and the second brings the terms.
  const answers = [noNetwork, () => ({ terms_conditions_options: [SIGNUP] })];
  const { screen, read } = await open(() => answers.shift()!());
  await expect.poll(read).toContain('Try again');
  screen.querySelector('ion-button')!.click();
  await expect.poll(read).toBe('I accept the Terms & Conditions *');
});

test('the tick is the answer', async () => {
  const { screen, read, isAccepted } = await open({ terms_conditions_options: [SIGNUP] });
  // The checkbox appears once the terms have loaded, so it can't be looked up before.
  await expect.poll(read).not.toBe('');
  const box = screen.querySelector('input')!;
  box.click();
  expect(isAccepted()).toBe(true);
  box.click();
  expect(isAccepted()).toBe(false);
});

test.each([
  ["one's own business", {}, 'my_website_settings'],
  ['the business of a sign-up link', { ptId: '7' }, 'signup_client_data'],
])('whoever is signed in reads the terms of %s', async (_, inputs, action) => {
  TestBed.inject(StorageService).setToken('token');
  const { asked, isAccepted } = await open({}, inputs);
  // Data without any terms is accepted, which shows that the answer has arrived before the
  // requests are looked at.
  await expect.poll(isAccepted).toBe(true);
  // Exactly one request is allowed. With both a token and a `ptId`, the `ptId` decides.
  expect(asked.map(({ path }) => path)).toEqual([expect.stringContaining(action)]);
});

// Neither a token nor a `ptId` is given here. Unlike loaded data without terms, this must not
// count as consent.
test('without a business nothing is asked and nothing accepted', async () => {
  const { asked, isAccepted } = await open({}, {});
  expect([asked, isAccepted()]).toEqual([[], false]);
});
