import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { EventService } from '#calendar/data/event.service';
import { ClientService } from '#core/data/client.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { DateTime } from '#core/ui/display/date-time.pipe';
import { formatDay } from '#core/format/day';
import { Trainer } from '#core/models/account/trainer';
import { Reminder } from '#core/models/calendar/dashboard';
import { toBoolean } from '#core/models/value-parsers';
import { NavParamsService } from '#core/page/nav-params.service';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { BusinessService } from '#core/rules/business.service';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Frame } from '#core/ui/layout/frame';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { DashboardReminderPopoverComponent } from './reminder-menu.dialog';
import { ReminderRow } from './reminder-row.widget';

/** The trainer's dated reminders. */
@Component({
  selector: 'app-dashboard-reminders',
  imports: [Frame, IonButton, IonIcon, List, ReminderRow, Row],
  template: `
    <app-frame title="Reminders" [hasHead]="false" addLabel="New reminder" (add)="openReminder()">
      <app-list
        emptyText="No reminders yet"
        emptyImage="assets/img/reminders_empty.svg"
        moreText="Loading more reminders..."
        [load]="pullReminders"
        [show]="isShown"
        [placeholders]="12"
      >
        <app-reminder-row
          *appRow="let reminder of reminders()"
          [reminder]="reminder"
          (done)="onDone(reminder)"
          (menu)="onClick(reminder)"
        />
        <ion-button empty="add" (click)="openReminder()">
          <ion-icon slot="start" name="add-outline" aria-hidden="true" /> New reminder
        </ion-button>
      </app-list>
    </app-frame>
  `,
})
export class DashboardRemindersPage extends RouteEnterPage {
  private readonly business = inject(BusinessService);
  private readonly clientService = inject(ClientService);
  private readonly dialogs = inject(DialogService);
  private readonly eventService = inject(EventService);
  private readonly navParams = inject(NavParamsService);
  private readonly run = injectRun();
  private readonly state = inject(StateService);

  /** Only staff have one. */
  private readonly trainerId = inject(StorageService).getUser().trainer_id;
  /** The clients whose reminders a staff member sees. */
  private readonly clientIds = signal<ReadonlySet<string>>(new Set());

  protected readonly reminders = computed(() => this.state.dashboardState.reminders);
  protected readonly isShown = ({ client_id }: Reminder) =>
    !this.trainerId || !client_id || this.clientIds().has(String(client_id));

  protected readonly pullReminders: LoadPage<Reminder> = async ({ page }) => {
    const reminders = rowsOf(await this.eventService.getReminders(page));
    await this.readClientIds(reminders);
    return reminders.map((reminder) => ({
      ...reminder,
      is_starred: toBoolean(reminder.is_starred),
      dateDisplay: formatDay(reminder.date, DateTime.FULL_DATE_PIPE),
    }));
  };

  ngOnEnter(): void {
    // The list is kept when the page is destroyed. If the clients cannot be loaded, its reload shows the error.
    const reminders = this.reminders();
    this.readClientIds(reminders.items).catch(() => reminders.expire());
  }

  protected openReminder(reminder?: Reminder): void {
    void this.navParams.open('/dashboard-reminder', { reminder });
  }

  protected async onClick(reminder: Reminder): Promise<void> {
    const action = await this.dialogs.open(DashboardReminderPopoverComponent, { reminder }, { shape: 'sheet' });
    if (action === 'remove') this.onDone(reminder);
    if (action === 'edit') this.openReminder(reminder);
    if (action === 'star') this.onStar(reminder);
  }

  protected onDone({ id, description }: Reminder): void {
    const reminders = this.reminders();
    void this.run({
      removes: true,
      ask: { header: 'Remove reminder', message: 'Are you sure want to remove this reminder?' },
      send: () => this.eventService.deleteReminder(id),
      done: `${description} reminder removed`,
      refused: 'Reminder does not delete',
      then: () => reminders.remove(id),
    });
  }

  private onStar(reminder: Reminder): void {
    const reminders = this.reminders();
    const is_starred = !reminder.is_starred;
    void this.run({
      // The whole reminder is sent, which somebody may have edited since.
      send: async () => this.eventService.saveReminder({ ...(await reminders.renew(reminder)), is_starred }),
      expect: 'success',
      done: `Reminder has been ${is_starred ? 'highlighted' : 'unhighlighted'}`,
      then: () => reminders.change(reminder.id, (current) => ({ ...current, is_starred })),
    });
  }

  /** A refusal is thrown: without the clients, their reminders would vanish unnoticed. */
  private async readClientIds(reminders: readonly Reminder[]): Promise<void> {
    if (reminders.every(this.isShown)) return;
    const isAssignedOnly = this.business.trainerAllowed(Trainer.CLIENTS_ACCESS_ASSIGNED_CLIENTS_DATA_PERMISSION);
    const clients = await this.clientService.getList(
      false,
      isAssignedOnly ? { assignedTo: this.trainerId } : undefined,
    );
    this.clientIds.set(new Set(clients.filter(({ disabled }) => !disabled).map(({ id }) => String(id))));
  }
}

export const DashboardRemindersPageModule: Routes = [{ path: '', component: DashboardRemindersPage }];
