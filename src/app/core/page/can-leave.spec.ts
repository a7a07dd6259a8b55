import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { canLeave } from './can-leave';

const answer = vi.fn(() => Promise.resolve(false));

@Component({ template: '' })
class Editor {
  readonly canLeave = answer;
}

@Component({ selector: 'test-page', template: '' })
class Page {}

test('a page with unsaved changes is asked, unless the session is over', async () => {
  const pages = ['clients-list', 'authentication-login'].map((path) => ({ path, component: Page }));
  const editor = { path: 'event', component: Editor, canDeactivate: [canLeave] };
  TestBed.configureTestingModule({ providers: [provideRouter([editor, ...pages])] });
  await RouterTestingHarness.create('/event');
  const router = TestBed.inject(Router);
  const leadsTo = async (url: string) => {
    await router.navigateByUrl(url);
    return router.url;
  };
  expect(await leadsTo('/clients-list')).toBe('/event');
  answer.mockResolvedValueOnce(true);
  expect(await leadsTo('/clients-list')).toBe('/clients-list');
  await leadsTo('/event');
  expect(await leadsTo('/authentication-login')).toBe('/authentication-login');
});
