import { Component, computed, inject, input, signal } from '@angular/core';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { ClientService } from '#core/data/client.service';
import { findById } from '#core/base/records-by-id';
import { Question } from '#core/feedback/alert.service';
import { DialogRef } from '#core/feedback/dialog.service';
import { html } from '#core/format/markup';
import { ToastService } from '#core/feedback/toast.service';
import { Workout } from '#core/models/training/workout';
import { injectDraft } from '#core/feedback/draft';
import { judge } from '#core/models/api-reply';
import { LONG_WEEKDAYS, tickedDays } from '#core/models/payments/repeat';
import { rowsOf } from '#core/state/list-state';
import { OptionTiles } from '#core/ui/form/option-tiles';
import { Switch } from '#core/ui/form/switch';
import { TapRow } from '#core/ui/form/tap-row';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { RichEditor } from '#core/ui/rich-text/rich-editor';
import { injectAssignmentEmail } from '../../data/assignment-email';
import { SERVER_TEXT_OR_TRY_AGAIN, TRY_AGAIN } from '../../data/plan-labels';
import { WorkoutService } from '../../data/workout.service';

interface Assigned {
  readonly client_id: string;
  readonly client_name: string;
}

/** By the client's id, whether they were chosen here or taken away. */
const NO_CHOICE: Readonly<Record<string, boolean>> = {};

/** Decides which clients have a first-generation plan, on which weekdays, and whether it is e-mailed to them. */
@Component({
  selector: 'app-legacy-workout-assign-client-modal',
  imports: [Card, Frame, Loaded, OptionTiles, RichEditor, Switch, TapRow],
  template: `
    <app-frame [title]="workout().name" action="Save" [slice]="draft.slice" (confirm)="openAssignmentConfirm()">
      <app-loaded [slice]="draft.slice" [load]="draft.load" [placeholders]="3">
        <ng-template>
          <app-card>
            <app-tap-row
              label="Clients"
              [value]="assignedClientIds().length + ' clients selected'"
              (open)="pickClients()"
            />
            <app-option-tiles
              label="Days"
              isMany
              [tiles]="WEEKDAYS"
              [chosen]="days()"
              (toggled)="toggleDay($event.id, $event.isOn)"
            />
          </app-card>
          <app-card>
            <app-switch label="Email workout plan to client" [(checked)]="isEmailToClients" />
            @if (isEmailToClients()) {
              <app-switch label="Email this workout to newly assigned clients only" [(checked)]="isNewlyOnly" />
              <app-switch
                label="Email this workout to ALL assigned clients from the list above"
                [checked]="!isNewlyOnly()"
                (checkedChange)="isNewlyOnly.set(!$event)"
              />
              <app-switch label="Preview Email" [(checked)]="isPreviewEmail" />
            }
            @if (isPreviewEmail()) {
              <div class="padded">
                <app-rich-editor label="Email" [text]="email.text()" (textChange)="email.type($event)" />
              </div>
            }
          </app-card>
        </ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class LegacyWorkoutAssignClientModalComponent {
  readonly workout = input.required<Workout>();
  readonly dialog = inject<DialogRef<{ readonly isUpdate: true }>>(DialogRef);

  private readonly clientService = inject(ClientService);
  private readonly pick = injectPickClients();
  private readonly toast = inject(ToastService);
  private readonly workoutService = inject(WorkoutService);
  protected readonly WEEKDAYS = LONG_WEEKDAYS;

  /** The plan's whole set of clients is saved, so what is chosen here stands apart from it. */
  protected readonly draft = injectDraft({
    load: async () => ({
      assigned: rowsOf<Assigned>(await this.workoutService.getClientsAssigned(this.workout().id)),
      chosen: NO_CHOICE,
    }),
  });
  private readonly loadedIds = computed(() =>
    (this.draft.record().assigned ?? []).map(({ client_id }) => String(client_id)),
  );
  protected readonly assignedClientIds = computed(() => {
    const { chosen = NO_CHOICE } = this.draft.record();
    return [...new Set([...this.loadedIds(), ...Object.keys(chosen)])].filter((id) => chosen[id] ?? true);
  });
  private readonly repeatDays = signal<Readonly<Record<string, boolean>>>({});
  protected readonly days = computed(() => tickedDays(this.repeatDays()));
  protected readonly isEmailToClients = signal(false);
  protected readonly isNewlyOnly = signal(true);
  protected readonly isPreviewEmail = signal(false);
  protected readonly email = injectAssignmentEmail();

  protected toggleDay(day: string, isOn: boolean): void {
    this.repeatDays.update((days) => ({ ...days, [day]: isOn }));
  }

  protected async pickClients(): Promise<void> {
    const ids = await this.pick.many(this.assignedClientIds());
    if (!ids) return;
    const picked = new Set(ids.map(String));
    const known = [...new Set([...this.loadedIds(), ...picked])];
    this.draft.record().chosen = Object.fromEntries(
      known.flatMap((id) => (picked.has(id) === this.loadedIds().includes(id) ? [] : [[id, picked.has(id)]])),
    );
  }

  protected async openAssignmentConfirm(): Promise<void> {
    let mailError: string | undefined;
    await this.draft.save({
      ask: await this.removalQuestion(),
      once: this.isEmailToClients() && ['workout email', this.assignedClientIds()],
      send: async () => {
        const body = this.isEmailToClients() ? await this.email.toSend() : '';
        if (body === undefined) return undefined;
        const assignment = await this.assign();
        if (!this.isEmailToClients() || judge(assignment, 'success').is !== 'done') return assignment;
        const verdict = judge(await this.mail(body));
        if (verdict.is === 'refused') mailError = verdict.error || TRY_AGAIN;
        return assignment;
      },
      expect: 'success',
      done: 'Workout successfully assigned to client(s)',
      ...SERVER_TEXT_OR_TRY_AGAIN,
      next: () => {
        if (mailError) this.toast.danger(`The workout was assigned, but not e-mailed. ${mailError}`);
        this.dialog.close({ isUpdate: true });
      },
    });
  }

  /** Nothing is asked while nobody loses the plan. */
  private async removalQuestion(): Promise<Question | undefined> {
    const ids = this.assignedClientIds();
    const removed = this.draft.record().assigned.filter(({ client_id }) => !ids.includes(String(client_id)));
    if (!removed.length) return undefined;
    const addedIds = ids.filter((id) => !this.loadedIds().includes(id));
    const clients = addedIds.length ? await this.clientService.getAll() : [];
    const added = addedIds.flatMap((id) => findById(clients, id)?.full_name ?? []).join(', ');
    const gain = added && html`The following clients will be assigned this workout: <b>${added}</b><br />`;
    const lost = removed.map(({ client_name }) => client_name).join(', ');
    const message = html`${gain}The following clients will be unassigned this workout: <b>${lost}</b>`;
    return { header: 'Client Assignment', message, no: 'Cancel', yes: 'Proceed', isLocked: true };
  }

  private assign() {
    const { id } = this.workout();
    const assignment = { client_ids: this.assignedClientIds(), assigned_days: { [id]: this.days() } };
    return this.workoutService.assign([id], 'workout', assignment);
  }

  private mail(body: string) {
    const mode = this.isNewlyOnly() ? 'newly' : 'all';
    const clients = this.assignedClientIds();
    return this.workoutService.setEmailMass({ mode, workout_id: this.workout().id, clients, body });
  }
}
