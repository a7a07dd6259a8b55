import { Component, computed, input, untracked } from '@angular/core';
import { live } from '#core/state/live';
import { Rows, rowsFor } from '#core/ui/settings/rows';
import { SettingRows } from '#core/ui/settings/setting-rows';

export interface FieldDescription {
  readonly type: 'text' | 'dropdown' | 'checkbox' | 'radio' | 'toggle' | 'editor';
  readonly name: string;
  readonly label: string;
  readonly value?: string | boolean;
  readonly required?: boolean;
  /** Each tells whether a value is valid. */
  readonly validate?: readonly ((value: unknown) => boolean)[];
  readonly options?: readonly { readonly key: string; readonly label: string; readonly value?: boolean }[];
  readonly multiline?: boolean;
  readonly placeholder?: string;
}

type Values = Record<string, unknown>;

const { caption, oneOf, rich, select, text, toggle } = rowsFor<Values>();

/** A form made from field descriptions, once. The host reads `values` when it saves. */
@Component({
  selector: 'dynamic-form-builder',
  imports: [SettingRows],
  template: `<app-setting-rows [rows]="form().rows" [record]="form().record" />`,
})
export class DynamicFormBuilderComponent {
  readonly fields = input.required<readonly FieldDescription[]>();

  protected readonly form = computed(() => {
    const fields = untracked(this.fields);
    const record = live<Values>(Object.fromEntries(fields.map((field) => [field.name, initialValue(field)])));
    return { record, rows: fields.flatMap(rowsOf) };
  });

  get values(): Values {
    return structuredClone({ ...this.form().record });
  }
}

function initialValue({ type, value = '', options = [] }: FieldDescription): unknown {
  return type === 'checkbox' ? Object.fromEntries(options.map(({ key, value }) => [key, !!value])) : value;
}

function rowsOf(field: FieldDescription): Rows<Values> {
  const { name, label, options = [], validate = [] } = field;
  let isChanged = false;
  const common = {
    isRequired: field.required,
    changed: () => (isChanged = true),
    error: (values: Values) =>
      isChanged && !validate.every((isValid) => isValid(values[name])) && `${label} is required`,
  };
  const inGroup = (key: string) => ({
    get: (values: Values) => !!(values[name] as Values)[key],
    set: (values: Values, isOn: boolean) => ((values[name] as Values)[key] = isOn),
  });

  switch (field.type) {
    case 'text':
      return [text(name, label, { ...common, ...(field.multiline && { lines: 9, placeholder: field.placeholder }) })];
    case 'editor':
      return [rich(name, label, common)];
    case 'toggle':
      return [toggle(name, label, common)];
    case 'dropdown': {
      const choices = options.map((option) => ({ id: option.key, name: option.label }));
      return [select(name, label, choices, common)];
    }
    case 'checkbox':
      return [caption(label), ...options.map((option) => toggle(inGroup(option.key), option.label))];
    case 'radio':
      return [caption(label), ...options.map((option) => oneOf(name, option.key, option.label))];
    default:
      return [caption(label)];
  }
}
