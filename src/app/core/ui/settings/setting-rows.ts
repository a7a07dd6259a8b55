import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  Component,
  computed,
  contentChildren,
  Directive,
  inject,
  input,
  signal,
  TemplateRef,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Text } from '../../format/markup';
import { Hint } from '../display/hint.directive';
import { MarkupPipe } from '../display/markup.pipe';
import { PlainPipe } from '../display/name.pipe';
import { Field } from '../form/field';
import { ReadRow } from '../form/read-row';
import { Switch } from '../form/switch';
import { TapRow } from '../form/tap-row';
import { Card } from '../layout/card';
import { cardsOf, readText, ShownRow } from './cards';
import { Rows, SettingRow } from './rows';
import { SettingControl } from './setting-control';

/** The template for the row `slot('logo')`: `<ng-template appSlot="logo">`. */
@Directive({ selector: '[appSlot]' })
export class Slot {
  readonly appSlot = input.required<string>();
  readonly template = inject<TemplateRef<void>>(TemplateRef);
}

/** Renders a table of rows as form cards, and writes what the user changes into the record. */
@Component({
  selector: 'app-setting-rows',
  imports: [
    Card,
    Field,
    Hint,
    IonIcon,
    MarkupPipe,
    NgTemplateOutlet,
    PlainPipe,
    ReadRow,
    SettingControl,
    Switch,
    TapRow,
  ],
  templateUrl: './setting-rows.html',
  styleUrl: './setting-rows.scss',
})
export class SettingRows<T extends object> {
  readonly rows = input.required<Rows<T>>();
  /** A live record, such as a draft's. */
  readonly record = input.required<T>();
  /** The fields to mark, from `injectMarks`. */
  readonly wrong = input<ReadonlySet<string>>(new Set());
  /** Shows values as text in place of controls. */
  readonly isReadOnly = input(false, { transform: booleanAttribute });

  private readonly slots = contentChildren(Slot);
  /** A field that the server left out has no signal behind it, so every write counts as a change. */
  private readonly writes = signal(0);
  private readonly unfolded = signal<readonly string[]>([]);

  protected readonly cards = computed(() => {
    this.writes();
    return cardsOf(this.rows(), this.record(), this.isReadOnly() ? 'read' : 'edit', this.unfolded());
  });
  protected readonly readText = readText;

  protected lookOf({ kind }: SettingRow<T>) {
    return this.isReadOnly() && !['caption', 'note', 'slot', 'group'].includes(kind) ? 'read' : kind;
  }

  protected write(row: SettingRow<T>, value: unknown): void {
    row.set?.(this.record(), value);
    this.writes.update((count) => count + 1);
  }

  protected fold({ row, key, value: isOpen }: ShownRow<T>): void {
    if (row.set) this.write(row, !isOpen);
    else this.unfolded.update((keys) => (isOpen ? keys.filter((other) => other !== key) : [...keys, key]));
  }

  protected async open(row: SettingRow<T>): Promise<void> {
    await row.open?.();
    this.writes.update((count) => count + 1);
  }

  protected slotNamed(name: Text): TemplateRef<void> | undefined {
    return this.slots().find((slot) => slot.appSlot() === name)?.template;
  }
}
