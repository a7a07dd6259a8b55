/*
 * Builds routes from a small page table and visits them in a router harness, to check which page a
 * URL shows and when the user is sent back instead. The tests that run code begin with start,
 * which configures the router and hands out the services that the routes consult. They set a
 * record, a client or previous route there, then compare the text on show or the calls to
 * navigateBack. The last test is for the compiler alone.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, RouterOutlet } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Client } from '../models/clients/client';
import { Event } from '../models/calendar/event';
import { StateService } from '../state/state.service';
import { injectHandOver } from './hand-over';
import { NavParamsService } from './nav-params.service';
import { host, page } from './pages';
import { toRoutes } from './route-table';

@Component({ selector: 'app-host', imports: [RouterOutlet], template: 'host <router-outlet />' })
class HostPage {}

@Component({ selector: 'app-plain', template: 'plain' })
class PlainPage {}

@Component({ selector: 'app-handed', template: '{{ event.id }}' })
class HandedPage {
  protected readonly event = injectHandOver('/event-reconcile').event;
}

/**
 * Has the form of a lazy module: one route with an empty path, to which hosting can add the hosted
 * pages as children.
 */
const load = (component: new () => object) => async () => [{ path: '', component }];
/**
 * /hostile shares its first letters with /host but is not hosted by it, since a host's path must
 * be followed by a slash. /notes/all stays at the root because /notes is no host. Its route has to
 * come before that of /notes, whose catch-all would otherwise take it while there is no client.
 */
const table = {
  '/host/tab': page('public', load(PlainPage)),
  '/host': host('public', load(HostPage)),
  '/hostile': page('public', load(PlainPage)),
  '/notes': page('public', load(PlainPage), { needsClient: true }),
  '/notes/all': page('public', load(PlainPage)),
  '/event-reconcile': page<{ event: Event }>('public', load(HandedPage), { needs: ['event'] }),
};

async function start() {
  // Records the call without navigating, so the blank GoBackPage stays on show and visit gives an
  // empty text.
  const navigateBack = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideRouter(toRoutes(table)), { provide: NavController, useValue: { navigateBack } }],
  });
  const harness = await RouterTestingHarness.create();
  const visit = async (url: string) => {
    await harness.navigateByUrl(url);
    return harness.routeNativeElement?.textContent.trim();
  };
  return { visit, navigateBack, navParams: TestBed.inject(NavParamsService), state: TestBed.inject(StateService) };
}

it.each([
  ['/host/tab', 'host plain'],
  ['/hostile', 'plain'],
  ['/notes/all', 'plain'],
])('shows %s as "%s"', async (url, words) => {
  expect(await (await start()).visit(url)).toBe(words);
});

it.each([
  ['/event-reconcile', null],
  ['/event-reconcile', new Client()],
  ['/notes', null],
])('goes back from %s, opened with the client %j, without building the page', async (url, client) => {
  const { visit, navigateBack, navParams, state } = await start();
  state.previousRoute = '/hostile';
  // This record is meant for another page and holds no event, so it must not open
  // /event-reconcile.
  if (client) navParams.hand('/clients-details', { client });
  expect(await visit(url)).toBe('');
  expect(navigateBack).toHaveBeenCalledExactlyOnceWith('/hostile', { replaceUrl: true });
});

it('shows a page about the managed client once there is one', async () => {
  const { visit, state } = await start();
  state.clientsState.management.currentItem = new Client({ id: '1' });
  expect(await visit('/notes')).toBe('plain');
});

it('lets a page keep its record for as long as it lives', async () => {
  const { visit, navParams } = await start();
  navParams.hand('/event-reconcile', { event: new Event({ id: '7' }) });
  expect(await visit('/event-reconcile')).toBe('7');
  navParams.clear();
  // The new query makes the router ask canMatch again. The cleared record must still count for the
  // page on show, or GoBackPage would replace it. After the visit to /hostile it no longer counts.
  expect(await visit('/event-reconcile?again')).toBe('7');
  await visit('/hostile');
  expect(await visit('/event-reconcile')).toBe('');
});

it('does not send the user to and fro between two pages that miss their record', async () => {
  const { navigateBack, navParams, state } = await start();
  Object.assign(state, { previousRoute: '/notes', currentRoute: '/event-reconcile' });
  navParams.backRouter();
  // Going back from here would return to the page that was just left for lack of its record, hence
  // /tabs.
  Object.assign(state, { previousRoute: '/event-reconcile', currentRoute: '/notes' });
  navParams.backRouter();
  expect(navigateBack.mock.calls.map(([url]) => url)).toEqual(['/notes', '/tabs']);
});

it('has the compiler check path and record', () => {
  void ((navParams: NavParamsService) => [
    navParams.open('/event-reconcile', { event: new Event() }),
    // @ts-expect-error no such page
    navParams.open('/event-reconciled'),
    // @ts-expect-error the record is missing
    navParams.open('/event-reconcile'),
    // @ts-expect-error the record of another page
    navParams.open('/event-reconcile', { extraAccounts: [] }),
    // @ts-expect-error this page takes none
    navParams.open('/tabs/calendar', { event: new Event() }),
  ]);
});
