/*
 * Checks through a small host component that a number is grouped by its mask, even when it has too
 * many digits.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DigitsDirective } from './digits.directive';

@Component({ imports: [DigitsDirective], template: '<input mask="0000 000 000" [digits]="phone()" />' })
class Host {
  readonly phone = signal('0412345678');
}

test('a stored number that is too long for the mask is shown whole', async () => {
  const host = TestBed.createComponent(Host);
  await host.whenStable();
  const field = (host.nativeElement as HTMLElement).querySelector('input')!;
  expect(field.value).toBe('0412 345 678');
  host.componentInstance.phone.set('61412345678');
  await host.whenStable();
  // Eleven digits meet a mask for ten, so one more digit is allowed at the end and the last group
  // grows to four.
  expect(field.value).toBe('6141 234 5678');
});
