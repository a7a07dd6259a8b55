/*
 * Opens forms, presses Save without editing and compares the demo data before and after, which
 * catches a form that writes back something other than it read. The tests are generated from two
 * lists, pages by user and staff by first name.
 */
import { button } from '../support/parts';
import { expect, test } from '../support/test';
import { DANA, OWNER, tab } from './support';

const PAGES: readonly (readonly [email: string, path: string, tab?: string])[] = [
  [OWNER, '/setting-personal'],
  [OWNER, '/setting-account'],
  [OWNER, '/setting-miscellaneous'],
  [OWNER, '/setting-notifications'],
  ['tom@northside.example', '/setting-notifications', 'SMS text reminders'],
  [DANA, '/setting-account'],
  [DANA, '/setting-personal-settings'],
  [DANA, '/personal-info'],
  [DANA, '/communication-preferences'],
];

for (const [email, path, tabName] of PAGES) {
  test(`saving ${path} untouched as ${email} changes nothing`, async ({ app, page, demo }) => {
    // The tables hold live records, so without a deep copy the earlier state would change along
    // with them and the comparison would pass regardless.
    const stored = () => structuredClone([demo.db.businesses.all(), demo.db.trainers.all(), demo.db.clients.all()]);
    await app.signIn(email);
    await app.open(path);
    if (tabName) await tab(page, tabName);
    // Taken once the page is open, so what signing in writes does not count as a change.
    const before = stored();
    await button(page, 'Save').click();
    await expect(page).toHaveURL('/setting-menu');
    expect(stored()).toEqual(before);
  });
}

for (const name of ['Tom', 'Ines', 'Jonas', 'Lena']) {
  test(`saving the staff member ${name} untouched changes nothing`, async ({ app, page, demo }) => {
    const member = demo.db.trainers.find({ first_name: name })!;
    // Logins and mails are included, since saving a member can touch both.
    const stored = () => structuredClone([member, demo.db.logins.all(), demo.db.mail_log.all()]);
    const before = stored();
    await app.signIn(OWNER);
    await app.open(`/trainer-management/${member.id}`);
    await button(page, 'Save').click();
    await expect(page).toHaveURL('/trainer-management');
    expect(stored()).toEqual(before);
  });
}
