import { TestBed } from '@angular/core/testing';
import { NumberControlComponent } from './number-control';

function open(inputs: object) {
  const control = TestBed.createComponent(NumberControlComponent);
  for (const [name, value] of Object.entries(inputs)) control.componentRef.setInput(name, value);
  control.detectChanges();
  const field = (control.nativeElement as HTMLElement).querySelector('input')!;
  const emitted: (number | null)[] = [];
  control.componentInstance.modelChange.subscribe((value) => {
    emitted.push(value);
    control.componentRef.setInput('model', value);
  });
  const type = (text: string) => {
    field.value = text;
    field.dispatchEvent(new Event('input'));
    control.detectChanges();
    return field.value;
  };
  const leave = () => {
    field.dispatchEvent(new Event('change'));
    field.dispatchEvent(new Event('blur'));
    control.detectChanges();
    return field.value;
  };
  const setModel = (model: number) => {
    control.componentRef.setInput('model', model);
    control.detectChanges();
  };
  return { field, emitted, type, leave, setModel };
}

test.each([
  ['a price', { decimal: true }, '2,5', '2.5', [2.5]],
  ['a number with letters in it', {}, '12a', '12', [12]],
  ['nothing', { model: 3 }, '', '', [null]],
  ['nothing, where 1 is the least', { model: 3, min: 1 }, '', '1', [1]],
  ['a number below the range', { min: 10 }, '5', '10', [10]],
])('%s is entered', (_, inputs, entry, shown, emitted) => {
  const control = open(inputs);
  control.type(entry);
  expect(control.leave()).toBe(shown);
  expect(control.emitted).toEqual(emitted);
});

test.each([
  ['Fr. 12.50', '12.50'],
  ['12l.50', '12.50'],
  ['.5', '.5'],
  ['CHF 7', '7'],
])('"%s" is typed as %s', (typed, expected) => {
  const { field } = open({ decimal: true });
  for (const data of typed) {
    const isTaken = field.dispatchEvent(new InputEvent('beforeinput', { data, cancelable: true }));
    if (isTaken) field.value += data;
  }
  expect(field.value).toBe(expected);
});

test('while a number is typed, only its upper end holds it back', () => {
  const control = open({ min: 10, max: 100 });
  expect([control.type('2'), control.type('25'), control.type('250')]).toEqual(['2', '25', '100']);
  expect(control.emitted).toEqual([]);
});

test('what is being typed stays when somebody else changes the number', () => {
  const control = open({ model: 58 });
  control.type('85');
  control.setModel(60);
  expect(control.field.value).toBe('85');
  expect([control.leave(), control.emitted]).toEqual(['85', [85]]);
});

test('a clamped number is entered on blur: some browsers fire no `change` event after a script has written', () => {
  const { field, type, emitted } = open({ decimal: true, max: 100 });
  type('250');
  field.dispatchEvent(new Event('blur'));
  type('2,5');
  field.dispatchEvent(new Event('blur'));
  field.dispatchEvent(new Event('blur'));
  expect([emitted, field.value]).toEqual([[100, 2.5], '2.5']);
});

test('a form that is emptied by the tap that commits the number shows nothing', () => {
  const control = TestBed.createComponent(NumberControlComponent);
  control.detectChanges();
  const field = (control.nativeElement as HTMLElement).querySelector('input')!;
  field.value = '100';
  field.dispatchEvent(new Event('input'));
  control.detectChanges();
  field.dispatchEvent(new Event('change'));
  control.detectChanges();
  expect(field.value).toBe('');
});

test('a 0 that is given leaves the field to its placeholder', () => {
  const { field } = open({ model: 0 });
  expect([field.value, field.placeholder]).toEqual(['', '0']);
});

test.each([
  ['$1,250.75', 1250.75],
  ['1,250', 1250],
  ['72,5 kg', 72.5],
])('a pasted %s loses its signs and is entered at once', (text, number) => {
  const { field, emitted } = open({ decimal: true });
  const paste = Object.assign(new Event('paste', { cancelable: true }), {
    clipboardData: { getData: () => text },
  });
  field.dispatchEvent(paste);
  expect([field.value, emitted, paste.defaultPrevented]).toEqual([String(number), [number], true]);
});
