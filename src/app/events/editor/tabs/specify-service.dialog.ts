import { Component, inject, input, linkedSignal, untracked } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { ClientSpecify } from '#calendar/data/event.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { EventForm } from '../event-form';
import { Deduction, deductionsOf } from './deductions';

/** One client uses one kind, so each switch is off while the other one is on. */
const KINDS = [
  {
    list: 'packages',
    id: 'client_package_id',
    use: 'use_package',
    other: 'use_membership',
    question: 'from package?',
    title: 'from package',
  },
  {
    list: 'memberships',
    id: 'membership_owing_id',
    use: 'use_membership',
    other: 'use_package',
    question: 'from membership?',
    title: 'from membership',
  },
] as const;

/** What each client pays an event with: a package or a membership. The choice is sent once the event is saved. */
@Component({
  selector: 'app-event-specify-service-modal-component',
  imports: [AvatarRandomComponent, Choice, Field, Frame, IonToggle, PlainPipe],
  template: `
    <app-frame title="Specify package or membership to deduct from" action="Save" (confirm)="onSave()">
      @for (row of rows(); track row.key) {
        <section class="card">
          <header>
            <app-avatar-random-component
              [src]="row.client.photo_filename_webpath"
              [first]="row.client.first"
              [last]="row.client.last"
              [color]="row.client.color"
              [isClient]="true"
            />
            <h2>{{ row.client.first | plain }} {{ row.client.last | plain }}</h2>
          </header>
          @for (kind of KINDS; track kind.list) {
            @if (row.services[kind.list].length) {
              <ion-toggle
                justify="space-between"
                [checked]="row.value[kind.use]"
                [disabled]="row.value[kind.other]"
                (ionChange)="change(row, kind.use, $event.detail.checked)"
              >
                Deduct {{ event().modeUC }} {{ kind.question }}
              </ion-toggle>
              @if (row.value[kind.use]) {
                <app-field [label]="'Deduct ' + event().modeUC + ' ' + kind.title">
                  <app-choice
                    [options]="row.services[kind.list]"
                    [chosen]="row.value[kind.id] ?? ''"
                    (chosenChange)="change(row, kind.id, $event)"
                  />
                </app-field>
              }
            }
          }
          @if (!row.services.packages.length && !row.services.memberships.length) {
            <p class="text-soft">No packages or memberships found</p>
          }
        </section>
      }
    </app-frame>
  `,
  styles: `
    section {
      padding: var(--space-3) 0;
    }

    header {
      display: flex;
      gap: var(--space-3);
      align-items: center;
      padding: 0 var(--space-4) var(--space-2);
    }

    h2 {
      margin: 0;
      overflow-wrap: anywhere;
      font-size: var(--text-l);
      font-weight: 600;
    }

    p,
    ion-toggle {
      width: auto;
      margin: 0 var(--space-4);
    }
  `,
})
export class EventSpecifyServiceModalComponent {
  readonly event = input.required<EventForm>();
  readonly clients = input.required<readonly Client[]>();
  readonly dialog = inject<DialogRef<readonly ClientSpecify[]>>(DialogRef);

  protected readonly KINDS = KINDS;
  /** Made once: what loads meanwhile does not undo a choice. */
  protected readonly rows = linkedSignal({
    source: this.event,
    computation: (event) => untracked(() => deductionsOf(event, this.clients())),
  });

  protected change(row: Deduction, name: keyof ClientSpecify['value'], value: string | boolean): void {
    const changed = { ...row, value: { ...row.value, [name]: value } };
    this.rows.update((rows) => rows.map((other) => (other === row ? changed : other)));
  }

  protected onSave(): void {
    this.dialog.close(this.rows().map(({ key, value }) => ({ key, value })));
  }
}
