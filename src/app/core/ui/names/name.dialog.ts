import { Component, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef } from '../../feedback/dialog.service';
import { html } from '../../format/markup';
import { injectRun, Step } from '../../feedback/run';
import { plainText } from '../../format/plain-text';
import { Field } from '../form/field';
import { TextDirective } from '../form/text.directive';
import { Card } from '../layout/card';
import { Frame } from '../layout/frame';
import { Named, NameKind } from './name-kind';

/** Adds an entry to a list of names, or renames or removes one. */
@Component({
  selector: 'app-name-dialog',
  imports: [Card, Field, Frame, IonButton, IonIcon, TextDirective],
  template: `
    <app-frame
      [title]="(entry() ? 'Edit ' : 'Add ') + kind().titleNoun"
      [action]="entry() ? 'Save' : 'Add'"
      (confirm)="save()"
    >
      @if (entry(); as entry) {
        <ion-button end color="danger" aria-label="Remove" (click)="remove(entry)">
          <ion-icon slot="icon-only" name="trash-outline" />
        </ion-button>
      }
      <app-card>
        <app-field [label]="kind().noun + ' name'" isRequired [isWrong]="isWrong()">
          <input [(text)]="name" />
        </app-field>
      </app-card>
    </app-frame>
  `,
})
export class NameDialog {
  readonly kind = input.required<NameKind>();
  readonly entry = input<Named>();
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly run = injectRun();
  protected readonly name = linkedSignal(() => plainText(this.entry()?.name));
  protected readonly isWrong = signal(false);

  protected save(): void {
    const { add, rename } = this.kind();
    const entry = this.entry();
    const name = this.name();
    this.isWrong.set(!name);
    if (!name) return;
    if (entry) this.change('updated', { send: () => rename(entry.id, name) });
    else this.change('added', { send: () => add(name) });
  }

  protected remove({ id, name }: Named): void {
    const { remove, shortNoun } = this.kind();
    this.change('removed', {
      removes: true,
      ask: { message: html`Are you sure you want to remove the "${name}" ${shortNoun}?` },
      send: () => remove(id),
    });
  }

  private change(result: string, step: Pick<Step<unknown>, 'ask' | 'removes' | 'send'>): void {
    void this.run({
      once: !this.entry() && [`new ${this.kind().noun}`],
      ...step,
      expect: 'success',
      done: `${this.kind().noun} has been ${result}`,
      next: () => this.dialog.close({ isUpdate: true }),
    });
  }
}
