import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Route, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { wait } from '../base/wait';
import { OverlayKeeper } from './overlay-keeper';

test('a dialog whose code comes after its page was left is not shown', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: 'clients', children: [] }])] });
  const overlay = {
    present: vi.fn(() => Promise.resolve()),
    dismiss: () => Promise.resolve(true),
    onDidDismiss: () => Promise.resolve({ data: 'chosen' }),
    remove: vi.fn(),
  };
  const outcome = TestBed.inject(OverlayKeeper).open('filters', async () => {
    await TestBed.inject(Router).navigateByUrl('/clients');
    return overlay;
  });
  expect(await outcome).toEqual({});
  expect(overlay.present).not.toHaveBeenCalled();
  expect(overlay.remove).toHaveBeenCalled();
});

describe('during a navigation', () => {
  const onScreen = new Map<string, (data?: unknown) => void>();
  beforeEach(() => onScreen.clear());

  function show(name: string) {
    return TestBed.inject(OverlayKeeper).open(name, async () => ({
      present: () => Promise.resolve(),
      dismiss: async () => (onScreen.get(name)?.(), true),
      onDidDismiss: () =>
        new Promise((resolve) => onScreen.set(name, (data) => (onScreen.delete(name), resolve({ data })))),
      remove: () => undefined,
    }));
  }

  @Component({ selector: 'test-calendar', template: '' })
  class CalendarPage {}

  @Component({ selector: 'test-event', template: '' })
  class EventPage {
    constructor() {
      void show('welcome');
    }
  }

  /** The next page loads only after a dialog has opened. */
  const loadChildren = async () => {
    void show('filters');
    await wait(0);
    return [{ path: '', component: EventPage }];
  };

  const asks: Route = { canDeactivate: [async () => !!(await show('question')).data] };
  const asksLater: Route = { canDeactivate: [() => (void show('question'), false)] };

  test.each([
    ['a dialog of the page left closes, one of the next page stays', {}, false, '/event', ['welcome']],
    ['the question of a guard stays until it is answered', asks, true, '/event', ['welcome']],
    ['nothing closes when a guard refuses', asksLater, false, '/calendar', ['filters', 'question']],
  ])('%s', async (_, guards, isAnswered, url, expected) => {
    const routes = [
      { path: 'calendar', component: CalendarPage, ...guards },
      { path: 'event', loadChildren },
    ];
    TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
    const harness = await RouterTestingHarness.create('/calendar');
    const navigation = harness.navigateByUrl('/event');
    if (isAnswered) (await vi.waitUntil(() => onScreen.get('question'), 10_000))(true);
    await navigation;
    await wait(0);
    expect(TestBed.inject(Router).url).toBe(url);
    expect([...onScreen.keys()]).toEqual(expected);
  });
});
