import { TestBed } from '@angular/core/testing';
import { ColorPickerComponent } from './color-picker';

test('a tap gives the colour, then closes the card', () => {
  const picker = TestBed.createComponent(ColorPickerComponent);
  picker.detectChanges();
  const happened: string[] = [];
  picker.componentInstance.colorChange.subscribe((color) => happened.push(color));
  picker.componentInstance.close.subscribe(() => happened.push('closed'));
  const colors = (picker.nativeElement as HTMLElement).querySelectorAll('button');
  colors[22]!.click();
  expect([colors.length, ...happened]).toEqual([24, '#FFFFFF', 'closed']);
});
