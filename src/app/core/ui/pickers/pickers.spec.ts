/*
 * Drives the trainer, country and currency pickers through their rendered DOM and checks what the
 * opener of the dialog would receive. A test opens a picker with plain inputs, acts through the
 * helpers that come back, and compares rows, ticks or the argument of `close`. The helpers that
 * act wait until the component is stable, so the next read sees the new state. As `close` is a
 * spy, the picker stays rendered after it, and one test can leave several times.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { wordsOf } from '../../../../testing/words';
import { DialogRef } from '../../feedback/dialog.service';
import { Trainer } from '../../models/account/trainer';
import { CountrySingleSelectionComponent } from './country-selection';
import { CurrencySingleSelectionComponent } from './currency-selection';
import { TrainerSelectionComponent } from './trainer-selection';

const close = vi.fn();
// The spy is shared by the tests, so its calls are dropped before each one; otherwise a count such
// as "exactly once" would include earlier tests.
beforeEach(() => close.mockReset());

/**
 * Can run once per test, because TestBed refuses new providers after it has created a component.
 */
async function open<T>(picker: Type<T>, inputs: object) {
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: DialogRef, useValue: Object.assign(new DialogRef(), { close }) }],
  });
  const dialog = TestBed.createComponent(picker);
  for (const [name, value] of Object.entries(inputs)) dialog.componentRef.setInput(name, value);
  await dialog.whenStable();
  const screen = dialog.nativeElement as HTMLElement;
  // Takes the first element whose text contains the word. Without a word the first match of the
  // selector wins. A word is a substring, so "No1" would fit "No16" as well, whichever stands
  // first.
  const find = (selector: string, word = '') =>
    [...screen.querySelectorAll<HTMLElement>(selector)].find((element) => wordsOf(element).includes(word));
  // A missing element throws here, so an action on something that is not rendered fails the test
  // instead of passing unnoticed.
  const happens = async (element: HTMLElement | undefined, event: Event) => {
    element!.dispatchEvent(event);
    await dialog.whenStable();
  };
  return {
    rows: () => [...screen.querySelectorAll('ion-item')].map(wordsOf),
    // Counts the "All trainers" box too when it is ticked, hence the `1 +` in some expectations.
    ticked: () => [...screen.querySelectorAll('ion-checkbox')].filter((box) => box.checked).map(wordsOf),
    words: () => wordsOf(screen),
    tap: (selector: string, word?: string) => happens(find(selector, word), new Event('click', { bubbles: true })),
    // Sends the wanted state in the event and leaves the element alone, so a tick seen afterwards
    // was put there by the component.
    tick: (word: string, checked: boolean) =>
      happens(find('ion-checkbox', word), new CustomEvent('ionChange', { detail: { checked } })),
    search: (value: string) => happens(find('ion-searchbar'), new CustomEvent('ionInput', { detail: { value } })),
    // Nothing scrolls here: the event on the "more" element alone asks for further rows.
    scroll: () => happens(find('.more'), new Event('seen')),
  };
}

/**
 * One more than the 15 that show at first. Index 0 is Anna and index 1 is Bo, so odd ids are Anna,
 * even ids are Bo, eight of each.
 */
const trainers = Array.from(
  { length: 16 },
  (_, index) =>
    new Trainer({ id: String(index + 1), first_name: index % 2 ? 'Bo' : 'Anna', last_name: `No${index + 1}` }),
);
const BACK = '[name=arrow-back-outline]';

test('without a choice every trainer is ticked, and closing at once gives them all as a change', async () => {
  // The seventeenth has a permission and is not listed: after the scroll there are 16 trainers and
  // the "All trainers" row.
  const staff = [...trainers, new Trainer({ id: '17', first_name: 'Desk', permissions: ['CLIENTS'] })];
  const picker = await open(TrainerSelectionComponent, { trainers: staff, isShowSelectAll: true });
  expect(picker.rows()).toHaveLength(1 + 15);
  await picker.scroll();
  expect(picker.rows()).toHaveLength(1 + 16);
  expect(picker.ticked()).toEqual(picker.rows());
  await picker.tap(BACK);
  expect(close).toHaveBeenCalledWith({ selectedIds: trainers.map(({ id }) => id), isChanges: true });
});

test('the choice leads the list, stays in its place while it changes, and is compared with what was given', async () => {
  const picker = await open(TrainerSelectionComponent, { trainers, selectedIds: ['16', '3'] });
  // The chosen two keep the order of `trainers`, not that of `selectedIds`, and No16 comes up from
  // beyond the first 15.
  expect(picker.rows().slice(0, 3)).toEqual(['AN Anna No3', 'BN Bo No16', 'AN Anna No1']);
  await picker.tick('No16', false);
  await picker.tick('No4', true);
  expect(picker.rows().slice(0, 3)).toEqual(['AN Anna No3', 'BN Bo No16', 'AN Anna No1']);
  await picker.tap(BACK);
  expect(close).toHaveBeenLastCalledWith({ selectedIds: ['3', '4'], isChanges: true });

  // This undoes both changes. The result is ['3', '16'] where ['16', '3'] was given, and still
  // counts as unchanged, so order plays no part.
  await picker.tick('No4', false);
  await picker.tick('No16', true);
  await picker.tap(BACK);
  expect(close).toHaveBeenLastCalledWith({ selectedIds: ['3', '16'], isChanges: false });
});

test('"All trainers" speaks of all that match the search, also of those further down', async () => {
  const picker = await open(TrainerSelectionComponent, { trainers, selectedIds: ['1'], isShowSelectAll: true });
  await picker.search('bo');
  // The one chosen, No1, is an Anna and hidden by the search.
  expect(picker.ticked()).toEqual([]);
  await picker.tick('All trainers', true);
  expect(picker.ticked()).toHaveLength(1 + 8);
  await picker.search('');
  // No1, kept while it was hidden, and the eight Bos.
  expect(picker.ticked()).toHaveLength(9);
  await picker.tick('All trainers', true);
  await picker.tap(BACK);
  expect(close.mock.lastCall?.[0].selectedIds).toHaveLength(16);
  await picker.search('nobody');
  expect(picker.words()).toContain('No trainer found');
});

test('a filter changes with its check mark only', async () => {
  const picker = await open(TrainerSelectionComponent, { trainers, selectedIds: ['1'], isManage: true });
  await picker.tap('ion-button', 'Clear filter');
  await picker.tap(BACK);
  // The cleared choice is not handed over by the back arrow, but the picker keeps it, so "Apply"
  // then gives an empty list.
  expect(close).toHaveBeenLastCalledWith(undefined);
  await picker.tap('ion-button', 'Apply');
  expect(close).toHaveBeenLastCalledWith({ selectedIds: [], isChanges: true });
});

/**
 * The records differ in shape: a number as id, an HTML entity in a name, and no phone code for the
 * United States, which is still listed with +1.
 */
const countries = [
  { id: 36, name: 'Australia', iso_code: 'au', phone_code: '61' },
  { id: '384', name: 'C&ocirc;te d’Ivoire', iso_code: 'ci', phone_code: '225' },
  { id: '840', name: 'United States', iso_code: 'us' },
];

test('a tap on a country chooses it; the one that is chosen already does nothing', async () => {
  const picker = await open(CountrySingleSelectionComponent, { countries, selectedId: '840', isPhoneCode: true });
  expect(picker.rows()).toEqual(['United States +1', 'Australia +61', 'Côte d’Ivoire +225']);
  await picker.tap('ion-item', 'United States');
  await picker.tap('ion-item', 'Australia');
  // Polling allows for a close that comes some time after the tap. The whole list of calls is
  // compared, so a close from the first tap would show up.
  await expect.poll(() => close.mock.calls).toEqual([[countries[0]]]);
});

test('a country is found by its name as it reads', async () => {
  const picker = await open(CountrySingleSelectionComponent, { countries });
  // Matches although the stored name has an entity, a capital and an accent.
  await picker.search('cote d');
  expect(picker.rows()).toEqual(['Côte d’Ivoire']);
});

test.each([
  ['EUR', { id: 'EUR', name: 'EUR - €' }],
  ['', undefined],
])('left without a choice, a picker that was opened with "%s" gives %o', async (selectedId, currency) => {
  const currencies = [{ id: 'EUR', name: 'EUR - €' }];
  // `selectedId` is an id, but leaving gives the whole currency record, or undefined where none
  // matches.
  const picker = await open(CurrencySingleSelectionComponent, { currencies, selectedId });
  await picker.tap(BACK);
  expect(close).toHaveBeenCalledExactlyOnceWith(currency);
});
