import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Route, RouterOutlet } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { RouteEnterPage } from './route-enter-page';

const entered: string[] = [];

@Component({ imports: [RouterOutlet], template: '<router-outlet />' })
class TabsPage extends RouteEnterPage {
  ngOnEnter(): void {
    entered.push('tabs');
  }
}

@Component({ selector: 'test-clients', template: '' })
class ClientsPage extends RouteEnterPage {
  ngOnEnter(): void {
    entered.push('clients');
  }
}

@Component({ selector: 'test-calendar', template: '' })
class CalendarPage extends RouteEnterPage {
  ngOnEnter(): void {
    entered.push('calendar');
  }
}

const routes: Route[] = [
  {
    path: 'tabs',
    component: TabsPage,
    children: [
      { path: 'clients', component: ClientsPage },
      { path: 'calendar', component: CalendarPage },
    ],
  },
  { path: 'event', component: CalendarPage },
];

test('a page is entered whenever a navigation ends with it on the screen, the pages around it too', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter(routes)] });
  const harness = await RouterTestingHarness.create();
  const visit = async (url: string) => {
    entered.length = 0;
    await harness.navigateByUrl(url);
    return entered.join(' ');
  };
  expect(await visit('/tabs')).toBe('tabs');
  expect(await visit('/tabs/clients')).toBe('tabs clients');
  expect(await visit('/tabs/clients?id=2')).toBe('tabs clients');
  expect(await visit('/tabs/calendar')).toBe('tabs calendar');
  expect(await visit('/event')).toBe('calendar');
});
