/*
 * Puts a switch on a page that can refuse a change, to check that the page's state decides what is
 * shown.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Switch } from './switch';

@Component({
  imports: [Switch],
  template: '<app-switch label="Online" [checked]="isOn()" (checkedChange)="isAccepted() && isOn.set($event)" />',
})
class Page {
  readonly isOn = signal(false);
  readonly isAccepted = signal(true);
}

test.each([true, false])('a switch stays on only when the page takes the change over: %s', async (isAccepted) => {
  const page = TestBed.createComponent(Page);
  page.componentInstance.isAccepted.set(isAccepted);
  await page.whenStable();
  const toggle = (page.nativeElement as HTMLElement).querySelector('ion-toggle')!;
  // Imitates a tap: the toggle has already moved when its event arrives.
  toggle.checked = true;
  toggle.dispatchEvent(new CustomEvent('ionChange', { detail: { checked: true } }));
  await page.whenStable();
  // On refusal `isOn` stays false throughout, yet the moved toggle has to go back.
  expect(toggle.checked).toBe(isAccepted);
});
