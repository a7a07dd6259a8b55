import { TestBed } from '@angular/core/testing';
import { DynamicFormBuilderComponent, FieldDescription } from './dynamic-form.widget';

const FIELDS: readonly FieldDescription[] = [
  { type: 'text', name: 'label', label: 'Question', validate: [(value) => String(value).length > 2] },
  { type: 'toggle', name: 'required', label: 'Required', value: false },
  { type: 'checkbox', name: 'days', label: 'Days', options: [{ key: 'mon', label: 'Monday', value: true }] },
];

test('a form of field descriptions shows an error only after a change, and is built once', async () => {
  const fixture = TestBed.createComponent(DynamicFormBuilderComponent);
  const element = fixture.nativeElement as HTMLElement;
  fixture.componentRef.setInput('fields', FIELDS);
  await fixture.whenStable();
  expect(element.textContent).not.toContain('Question is required');

  const input = element.querySelector<HTMLInputElement>('app-field input')!;
  input.value = 'Hi';
  input.dispatchEvent(new Event('input'));
  fixture.componentRef.setInput('fields', []);
  await fixture.whenStable();
  expect(element.textContent).toContain('Question is required');
  expect(fixture.componentInstance.values).toEqual({ label: 'Hi', required: false, days: { mon: true } });
});
