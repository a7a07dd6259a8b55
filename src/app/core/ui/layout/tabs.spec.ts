import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { wordsOf } from '../../../../testing/words';
import { Pane, Tabbed } from './tabs';

@Component({
  imports: [Pane, Tabbed],
  template: `
    <app-tabbed [tabs]="tabs()" [(active)]="active">
      <ng-template appPane="upcoming">Yoga</ng-template>
      <ng-template appPane="past">Boxing</ng-template>
    </app-tabbed>
  `,
})
class EventsPage {
  readonly tabs = signal([
    { key: 'upcoming', title: 'Upcoming' },
    { key: 'past', title: 'Past' },
  ]);
  readonly active = signal('past');
}

test('a tab is drawn when it is first opened, and stays; only the active one can be used', async () => {
  const page = TestBed.createComponent(EventsPage);
  const screen = page.nativeElement as HTMLElement;
  const slides = () =>
    Array.from(screen.querySelectorAll('app-slide'), (slide) => [wordsOf(slide), slide.matches('[inert]')]);
  await page.whenStable();
  expect(slides()).toEqual([
    ['', true],
    ['Boxing', false],
  ]);

  screen.querySelector('ion-segment')?.dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'upcoming' } }));
  await page.whenStable();
  expect(page.componentInstance.active()).toBe('upcoming');
  expect(slides()).toEqual([
    ['Yoga', false],
    ['Boxing', true],
  ]);

  page.componentInstance.tabs.update(([first]) => (first ? [first] : []));
  await page.whenStable();
  expect(wordsOf(screen)).toBe('Yoga');
});
