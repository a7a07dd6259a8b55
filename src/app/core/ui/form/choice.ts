import { afterNextRender, booleanAttribute, Component, computed, inject, Injector, input, output } from '@angular/core';
import { isSameId } from '../../base/records-by-id';
import { nameHtml, Text } from '../../format/markup';
import { NamePipe } from '../display/name.pipe';

export interface Option {
  readonly id: string;
  readonly name: Text;
}

/** Records of the server, whose names are HTML. */
export const optionsOf = (records: readonly { readonly id: string; readonly name: string }[]): readonly Option[] =>
  records.map(({ id, name }) => ({ id, name: nameHtml(name) }));

/** Options whose words are their ids. */
export const plainOptions = (names: readonly string[]) => names.map((name) => ({ id: name, name }));

/** A drop-down list for a field of a form. A value that is no longer an option shows as empty, never as another option. */
@Component({
  selector: 'app-choice',
  imports: [NamePipe],
  template: `
    <select #field [disabled]="disabled()" (change)="choose(field)">
      @if (index() < 0) {
        <option [value]="chosen()" selected hidden></option>
      }
      @for (option of options(); track option.id) {
        <option [value]="option.id" [selected]="$index === index()" [innerHTML]="option.name | name"></option>
      }
    </select>
  `,
})
export class Choice {
  readonly options = input.required<readonly Option[]>();
  readonly chosen = input.required<string>();
  readonly chosenChange = output<string>();
  readonly disabled = input(false, { transform: booleanAttribute });

  private readonly injector = inject(Injector);
  protected readonly index = computed(() => this.options().findIndex(({ id }) => isSameId(id, this.chosen())));

  /** Controlled by `chosen`, as a switch is by `checked`: a choice that is not applied is reverted. */
  protected choose(field: HTMLSelectElement): void {
    // A value that is no option stands first, in an empty one of its own.
    afterNextRender(() => (field.selectedIndex = Math.max(0, this.index())), { injector: this.injector });
    this.chosenChange.emit(field.value);
  }
}
