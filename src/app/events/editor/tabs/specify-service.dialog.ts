/*
 * Lets the user settle, client by client, whether an event is deducted from a package or a
 * membership. The rows are derived from the form by deductionsOf, each edit replaces a row in the
 * signal, and saving closes the dialog with the choices. Neither the form nor the service is
 * written to here, so whoever opened the dialog has to take over the result.
 */
import { Component, inject, input, linkedSignal, untracked } from '@angular/core';
import { ClientSpecify } from '#calendar/data/event.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { Client } from '#core/models/clients/client';
import { Choice } from '#core/ui/form/choice';
import { Field } from '#core/ui/form/field';
import { Frame } from '#core/ui/layout/frame';
import { Card } from '#core/ui/layout/card';
import { Switch } from '#core/ui/form/switch';
import { ListRow, personOf } from '#core/ui/display/list-row';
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
  imports: [Card, Choice, Field, Frame, ListRow, Switch],
  template: `
    <app-frame title="Specify package or membership to deduct from" action="Save" (confirm)="onSave()">
      @for (row of rows(); track row.key) {
        <app-card>
          <app-list-row [title]="row.client.first + ' ' + row.client.last" [person]="personOf(row.client)" />
          @for (kind of KINDS; track kind.list) {
            @if (row.services[kind.list].length) {
              <app-switch
                [checked]="row.value[kind.use]"
                [disabled]="row.value[kind.other]"
                (checkedChange)="change(row, kind.use, $event)"
                >Deduct {{ event().modeUC }} {{ kind.question }}</app-switch
              >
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
            <p class="notify">No packages or memberships found</p>
          }
        </app-card>
      }
    </app-frame>
  `,
})
export class EventSpecifyServiceModalComponent {
  protected readonly personOf = personOf;
  readonly event = input.required<EventForm>();
  readonly clients = input.required<readonly Client[]>();
  readonly dialog = inject<DialogRef<readonly ClientSpecify[]>>(DialogRef);

  protected readonly KINDS = KINDS;
  /** Made once: what loads meanwhile does not undo a choice. */
  protected readonly rows = linkedSignal({
    source: this.event,
    // Only another form object builds the rows anew. A client who is not in the list at that
    // moment gets no row, so the list should be filled before the rows are first read.
    computation: (event) => untracked(() => deductionsOf(event, this.clients())),
  });

  /**
   * Copies the row and its value instead of changing them, because deductionsOf may have passed on
   * the very object held in the form's clientsSpecify. A change in place would reach the form
   * before Save. Choosing p2 replaces client_package_id alone; the flags and the membership id are
   * kept.
   */
  protected change(row: Deduction, name: keyof ClientSpecify['value'], value: string | boolean): void {
    const changed = { ...row, value: { ...row.value, [name]: value } };
    // Rows are matched by identity, so the row passed in must be the current one. One from before
    // an earlier change matches nothing, and the edit would be lost.
    this.rows.update((rows) => rows.map((other) => (other === row ? changed : other)));
  }

  /**
   * Hands back every row, including untouched ones with their preselected choice and those with
   * both switches off. The client and the holdings are left out, as they serve the display only.
   */
  protected onSave(): void {
    this.dialog.close(this.rows().map(({ key, value }) => ({ key, value })));
  }
}
