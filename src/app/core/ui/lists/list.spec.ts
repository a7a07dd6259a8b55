import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { wordsOf } from '../../../../testing/words';
import { AppConstants } from '../../base/app-constants';
import { Unanswered } from '../../models/api-reply';
import { listState, LoadPage } from '../../state/list-state';
import { StateService } from '../../state/state.service';
import { List } from './list';
import { SaveOrder } from './order.directive';
import { Row } from './row.directive';

interface Note {
  readonly id: string;
  readonly day: string;
}

const notes = (from: number, to: number): Note[] =>
  Array.from({ length: to - from + 1 }, (_, index) => ({ id: String(from + index), day: from < 3 ? 'Monday' : '' }));

const answer = vi.fn<LoadPage<Note>>();

@Component({
  imports: [List, Row],
  template: `
    <app-list
      [load]="load"
      emptyText="No notes yet"
      [groupBy]="dayOf"
      [show]="show()"
      [query]="query()"
      [saveOrder]="saveOrder()"
    >
      <button *appRow="let note of slice()" (click)="open(note)">Note {{ note.id }}</button>
      <button empty>Add a note</button>
    </app-list>
  `,
})
class NotesPage {
  readonly slice = signal(listState<Note>());
  readonly show = signal<((note: Note) => boolean) | undefined>(undefined);
  readonly query = signal('');
  readonly saveOrder = signal<SaveOrder<Note> | undefined>(undefined);
  readonly open = vi.fn<(note: Note) => void>();
  readonly load: LoadPage<Note> = (mark) => answer(mark);
  readonly dayOf = ({ day }: Note) => day;
}

async function open() {
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: 'notes', component: NotesPage }])] });
  const harness = await RouterTestingHarness.create();
  const page = await harness.navigateByUrl('/notes', NotesPage);
  const screen = harness.routeNativeElement!;
  const words = async () => {
    await harness.fixture.whenStable();
    // An answer passes through several promises before it shows.
    await new Promise((resolve) => setTimeout(resolve));
    await harness.fixture.whenStable();
    return wordsOf(screen);
  };
  const tap = (selector: string) => screen.querySelector<HTMLElement>(selector)?.click();
  return { page, screen, words, tap, visit: () => TestBed.inject(Router).navigateByUrl(`/notes?${Math.random()}`) };
}

const scrollDown = (screen: Element) => screen.querySelector('.more')?.dispatchEvent(new Event('seen'));
const FAILED = AppConstants.SERVER_ERROR_MESSAGE;
const fail = () => Promise.reject(new Unanswered(500));

beforeEach(() => answer.mockReset());

test('shows placeholders, then rows under their headings', async () => {
  const { promise, resolve } = Promise.withResolvers<Note[]>();
  answer.mockReturnValue(promise);
  const { screen, words } = await open();
  expect(await words()).toBe('');
  expect(screen.querySelector('[aria-label=Loading]')).not.toBeNull();
  resolve([...notes(1, 2), ...notes(3, 3)]);
  await promise;
  expect(await words()).toBe('Monday Note 1 Note 2 Note 3');
  expect(answer).toHaveBeenCalledOnce();
});

test('says that there is nothing, and what to do about it', async () => {
  answer.mockResolvedValue([]);
  expect(await (await open()).words()).toBe('No notes yet Add a note');
});

test('a failed load is said, and tried again on a tap and on the next visit, never by itself', async () => {
  answer.mockImplementation(fail);
  const { words, tap, visit } = await open();
  expect(await words()).toBe(`${FAILED} Try again`);
  expect(answer).toHaveBeenCalledTimes(1);
  tap('ion-button');
  await words();
  expect(answer).toHaveBeenCalledTimes(2);
  answer.mockResolvedValue(notes(1, 1));
  await visit();
  expect(await words()).toBe('Monday Note 1');
});

test('draws and loads on while it is scrolled; "Try again" stands where a failed page would come', async () => {
  answer.mockResolvedValueOnce(notes(1, 20)).mockResolvedValueOnce(notes(21, 40)).mockImplementationOnce(fail);
  const { screen, words, tap } = await open();
  const count = async () => [(await words()).match(/Note/g)?.length, screen.querySelectorAll('.more').length];
  expect(await count()).toEqual([20, 1]);
  scrollDown(screen);
  expect(await count()).toEqual([30, 1]);
  scrollDown(screen);
  expect(await count()).toEqual([40, 1]);
  scrollDown(screen);
  expect(await words()).toMatch(/Note 40 Try again$/);
  answer.mockResolvedValueOnce(notes(41, 42));
  tap('.more ion-button');
  expect(await count()).toEqual([42, 0]);
  expect(answer.mock.lastCall?.[0]).toMatchObject({ page: 3, offset: 40, before: [...notes(1, 20), ...notes(21, 40)] });
});

test('loads again when marked stale, when another slice takes its place, and not on a visit while fresh', async () => {
  answer.mockResolvedValueOnce(notes(1, 1));
  const { page, words, visit } = await open();
  await words();
  await visit();
  expect(answer).toHaveBeenCalledTimes(1);

  answer.mockResolvedValueOnce(notes(1, 2));
  page.slice().markStale();
  expect(await words()).toBe('Monday Note 1 Note 2');
  answer.mockResolvedValueOnce(notes(7, 7));
  page.slice.set(listState());
  expect(await words()).toBe('Note 7');
});

test('an old list loads again when the phone is taken up, and a fresh one does not', async () => {
  answer.mockResolvedValueOnce(notes(1, 1));
  const { page, words } = await open();
  await words();
  const wake = () => document.dispatchEvent(new Event('visibilitychange'));
  wake();
  expect(await words()).toBe('Monday Note 1');
  page.slice().lastestUpdateTime -= page.slice().timeRefresh;
  // The phone is put away before this one comes.
  answer.mockReturnValueOnce(new Promise(() => undefined));
  wake();
  await words();
  answer.mockResolvedValueOnce(notes(1, 2));
  wake();
  expect(await words()).toBe('Monday Note 1 Note 2');
});

test('an old list can be used while it loads again, also when that fails', async () => {
  answer.mockResolvedValueOnce(notes(1, 1)).mockImplementationOnce(fail);
  const { page, words, tap } = await open();
  await words();
  page.slice().expire();
  expect(await words()).toBe(`${FAILED} Try again Monday Note 1`);
  tap('.card button');
  expect(page.open).toHaveBeenCalledOnce();
});

test('after a change of what it follows, its rows take no taps until it has loaded again', async () => {
  answer.mockResolvedValueOnce(notes(1, 1)).mockResolvedValueOnce(notes(1, 1));
  const { page, screen, words, tap } = await open();
  const isOff = () => !!screen.querySelector('.is-stale button');
  page.slice.set(listState({ follows: ['money'] }));
  await words();
  const state = TestBed.inject(StateService);
  state.changed('events');
  expect([await words(), isOff()]).toEqual(['Monday Note 1', false]);

  answer.mockImplementationOnce(fail);
  state.changed('money');
  expect([await words(), isOff()]).toEqual([`${FAILED} Try again Monday Note 1`, true]);
  tap('.card button');
  expect(page.open).not.toHaveBeenCalled();

  const { promise, resolve } = Promise.withResolvers<Note[]>();
  answer.mockReturnValueOnce(promise).mockResolvedValueOnce(notes(1, 2));
  tap('ion-button');
  expect([await words(), isOff()]).toEqual(['Monday Note 1', true]);
  // An answer that was asked for before the latest change may lack it.
  state.changed('money');
  expect([await words(), isOff()]).toEqual(['Monday Note 1 Note 2', false]);
  resolve(notes(1, 1));
  await promise;
  expect([await words(), isOff()]).toEqual(['Monday Note 1 Note 2', false]);
});

test('a search that is typed on asks at once for the newer words, also after a failure', async () => {
  answer.mockReturnValueOnce(new Promise(() => undefined));
  const { page, words } = await open();
  await words();
  answer.mockImplementationOnce(fail);
  page.slice().markStale();
  expect(await words()).toBe(`${FAILED} Try again`);
  answer.mockResolvedValueOnce(notes(7, 7));
  page.slice().markStale();
  expect(await words()).toBe('Note 7');
});

test('another query drops the rows and the page under way', async () => {
  const nextPage = Promise.withResolvers<Note[]>();
  answer.mockResolvedValueOnce(notes(1, 20)).mockReturnValueOnce(nextPage.promise).mockImplementationOnce(fail);
  const { page, screen, words } = await open();
  await words();
  scrollDown(screen);
  page.query.set('knee');
  await words();
  nextPage.resolve(notes(21, 22));
  expect(await words()).toBe(`${FAILED} Try again`);
  expect(answer).toHaveBeenCalledTimes(3);
});

test('a list whose shown rows are all removed goes on with the next ones', async () => {
  answer.mockResolvedValueOnce(notes(1, 20)).mockResolvedValueOnce(notes(21, 21));
  const { page, screen, words } = await open();
  await words();
  for (const { id } of notes(1, 20)) page.slice().remove(id);
  expect(await words()).toBe('');
  scrollDown(screen);
  expect(await words()).toBe('Note 21');
});

test('leaves rows out on the device', async () => {
  answer.mockResolvedValueOnce(notes(1, 3));
  const { page, words } = await open();
  await words();
  page.show.set(({ id }) => id === '2');
  expect(await words()).toBe('Monday Note 2');
});

test('a refused order goes back without losing a row, also when others have changed one meanwhile', async () => {
  answer.mockResolvedValueOnce(notes(4, 6));
  const { page, screen, words } = await open();
  const verdict = Promise.withResolvers<boolean>();
  page.saveOrder.set(() => verdict.promise);
  expect(await words()).toBe('Note 4 Note 5 Note 6');
  const detail = { from: 2, to: 0, complete: () => undefined };
  screen.querySelector('ion-reorder-group')!.dispatchEvent(new CustomEvent('ionReorderEnd', { detail }));
  expect(await words()).toBe('Note 6 Note 4 Note 5');
  answer.mockResolvedValueOnce([...notes(4, 4), { id: '5', day: 'Friday' }, ...notes(6, 6)]);
  page.slice().expire();
  await words();
  verdict.resolve(false);
  expect(await words()).toBe('Note 4 Note 6 Friday Note 5');
});
