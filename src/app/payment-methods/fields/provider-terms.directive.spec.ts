/*
 * Renders hostile and ordinary markup through the directive, then checks what is left in the DOM
 * and how a tick changes the acceptance.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ProviderTerms } from './provider-terms.directive';

@Component({ imports: [ProviderTerms], template: '<div [appProviderTerms]="html"></div>' })
class Host {
  readonly terms = viewChild.required(ProviderTerms);
  readonly html = `<input type="checkbox" onclick="steal()"><input type="password"><input type="image" src="x">
    <a onclick="window.open('https://terms.example/ddr')">Terms</a><a href="javascript:steal()">More</a>`;
}

test('terms keep their checkboxes and links, but no scripts, images or text fields', async () => {
  const host = TestBed.createComponent(Host);
  await host.whenStable();
  const element = host.nativeElement as HTMLElement;
  expect(element.innerHTML).not.toMatch(/steal|onclick|password|src=/);
  const links = [...element.querySelectorAll('a')].map((link) => link.getAttribute('href'));
  // The first link had its address only in the click handler and got it back as `href`. The second
  // yields no web address, so its `href` is removed and reads as null.
  expect(links).toEqual(['https://terms.example/ddr', null]);

  expect(host.componentInstance.terms().isAccepted()).toBe(false);
  // The click fires a `change` event that bubbles to the host element, where the directive counts
  // again.
  element.querySelector('input')!.click();
  expect(host.componentInstance.terms().isAccepted()).toBe(true);
});
