import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FallbackImageDirective } from './fallback-image.directive';

@Component({
  imports: [FallbackImageDirective],
  template: `<img
    [src]="src()"
    default="https://korvane.test/default.svg"
    alt=""
    (triggerError)="failed.set($event)"
  />`,
})
class Page {
  readonly src = signal('https://korvane.test/card.svg');
  readonly failed = signal(false);
}

test('an image that does not load shows its default picture, and is loaded when that one is', () => {
  const page = TestBed.createComponent(Page);
  page.detectChanges();
  const image = (page.nativeElement as HTMLElement).querySelector('img')!;
  const happens = (event: string) => {
    image.dispatchEvent(new Event(event));
    page.detectChanges();
    return [image.src, image.className, page.componentInstance.failed()];
  };
  expect(happens('load')).toEqual(['https://korvane.test/card.svg', 'image-loaded', false]);
  expect(happens('error')).toEqual(['https://korvane.test/default.svg', '', true]);
  expect(happens('load')).toEqual(['https://korvane.test/default.svg', 'image-loaded', true]);
});
