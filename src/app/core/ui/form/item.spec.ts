import { TestBed } from '@angular/core/testing';
import { ItemComponent } from './item';

test('actions show after a tap, and hide after the next', () => {
  const item = TestBed.createComponent(ItemComponent);
  item.componentRef.setInput('type', 'header');
  const element = item.nativeElement as HTMLElement;
  const tap = () => {
    element.click();
    item.detectChanges();
    return !!element.querySelector('.actions');
  };
  expect([tap(), tap(), tap()]).toEqual([true, false, true]);
  expect(element.className).toBe('readonly-form');

  item.componentRef.setInput('isDisableActions', true);
  item.detectChanges();
  expect(element.querySelector('.actions')).toBeNull();
});
