import { TestBed } from '@angular/core/testing';
import { wordsOf } from '../../../../testing/words';
import { ToastService } from '../../feedback/toast.service';
import { StateService } from '../../state/state.service';
import { DateControlComponent } from './date-control';

function open(inputs: object) {
  const told = vi.spyOn(TestBed.inject(ToastService), 'danger').mockReturnValue();
  const control = TestBed.createComponent(DateControlComponent);
  for (const [name, value] of Object.entries(inputs)) control.componentRef.setInput(name, value);
  control.detectChanges();
  const screen = control.nativeElement as HTMLElement;
  const field = screen.querySelector('input')!;
  const emitted: string[] = [];
  control.componentInstance.modelChange.subscribe((day) => emitted.push(day));
  const pick = (day: string) => {
    field.value = day;
    field.dispatchEvent(new Event('change'));
    field.dispatchEvent(new Event('blur'));
    control.detectChanges();
    return [field.value, ...emitted.splice(0)];
  };
  return { pick, told, words: () => wordsOf(screen) };
}

test('a day is written as the business writes it', () => {
  TestBed.inject(StateService).globalState.dateFormat = 'DD/MM/YYYY';
  expect(open({ model: '2024-03-05 23:30:00' }).words()).toBe('05/03/2024');
  expect(open({ model: null }).words()).toBe('____, __ ____ ____');
});

test('a day out of range is refused, and the first day comes back, whatever was chosen meanwhile', () => {
  const { pick, told } = open({ model: '2024-01-20', minDate: '2024-01-07', maxDate: '2024-01-31' });
  expect(pick('2024-01-07')).toEqual(['2024-01-07', '2024-01-07']);
  expect(told).not.toHaveBeenCalled();
  expect(pick('2024-01-06')).toEqual(['2024-01-20', '2024-01-06', '2024-01-20']);
  expect(told).toHaveBeenLastCalledWith("Please don't choose date before 2024-01-07");
  expect(pick('2024-02-01')).toEqual(['2024-01-20', '2024-02-01', '2024-01-20']);
  expect(told).toHaveBeenLastCalledWith("Please don't choose date after 2024-01-31");
  expect(pick('')).toEqual(['', '']);
});

test('a page can say itself why a day is refused, or nothing', () => {
  const range = { model: '2024-01-20', minDate: '2024-01-07' };
  const { pick, told } = open({ ...range, messageMindate: 'We open on the 7th' });
  pick('2024-01-01');
  expect(told).toHaveBeenLastCalledWith('We open on the 7th');
  told.mockClear();
  expect(open({ ...range, hideMessage: true }).pick('2024-01-01')[0]).toBe('2024-01-20');
  expect(told).not.toHaveBeenCalled();
});
