import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Choice, plainOptions } from './choice';

@Component({
  imports: [Choice],
  template: '<app-choice [options]="options" [chosen]="size()" (chosenChange)="pick($event)" />',
})
class Page {
  readonly options = plainOptions(['S', 'M', 'L']);
  readonly size = signal('S');
  readonly answer = signal((size: string) => size);

  pick(size: string): void {
    this.size.set(size);
    this.size.update(this.answer());
  }
}

test.each([
  ['is taken over', (size: string) => size, 'M'],
  ['is taken back at once', () => 'S', 'S'],
  ['leads to another one', () => 'L', 'L'],
])('a choice that %s shows what holds', async (_, answer, shown) => {
  const page = TestBed.createComponent(Page);
  page.componentInstance.answer.set(answer);
  await page.whenStable();
  const field = (page.nativeElement as HTMLElement).querySelector('select')!;
  field.value = 'M';
  field.dispatchEvent(new Event('change'));
  await page.whenStable();
  expect(field.value).toBe(shown);
});
