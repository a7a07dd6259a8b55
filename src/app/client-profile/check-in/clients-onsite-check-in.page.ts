import { Component, computed, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { DateTime, DateTimePipe } from '#core/ui/display/date-time.pipe';
import { businessNow } from '#core/format/business-time';
import { DATE_TIME_PATTERN, formatDate } from '#core/format/dates';
import { serverHtml } from '#core/format/server-html';
import { OnsiteCheckInMethod, OnsiteCheckInRecord } from '#core/models/clients/onsite-check-in-record';
import { injectManagedClient } from '#core/data/managed-client';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { StateService } from '#core/state/state.service';
import { ListRow } from '#core/ui/display/list-row';
import { Frame } from '#core/ui/layout/frame';
import { EDIT_OR_REMOVE, injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { CheckInRecordsService } from '../data/check-in-records.service';
import { OnsiteCheckInRecordFormComponent } from './check-in-record.dialog';

/** The managed client's visits. Those made at the kiosk can't be changed. */
@Component({
  selector: 'app-clients-onsite-check-in',
  imports: [Frame, IonButton, List, ListRow, Row],
  template: `
    <app-frame
      title="Onsite Check-In"
      [subTitle]="managed.name()"
      [home]="managed.home"
      addLabel="New check-in record"
      [isAddOff]="!records().isInit"
      (add)="openRecord()"
    >
      <app-list
        [load]="getRecords"
        [placeholders]="12"
        moreText="Loading more records..."
        emptyText="No recorded check-in activity"
        emptyImage="assets/img/client_past_empty.svg"
      >
        <app-list-row
          *appRow="let record of records()"
          [icon]="isByClient(record) ? 'qr-code-outline' : 'person-outline'"
          [title]="dateOf(record)"
          [lines]="[methodOf(record)]"
          [isButton]="!isByClient(record)"
          endIcon="ellipsis-vertical-outline"
          (open)="onClick(record)"
        />
        <ion-button empty="add" (click)="openRecord()">New check-in record</ion-button>
      </app-list>
    </app-frame>
  `,
})
export class ClientsOnsiteCheckInPage {
  private readonly dateTime = new DateTimePipe();
  private readonly dialogs = inject(DialogService);
  private readonly openMenu = injectMenu();
  private readonly recordsService = inject(CheckInRecordsService);
  private readonly run = injectRun();
  private readonly state = inject(StateService);
  protected readonly managed = injectManagedClient();

  protected readonly records = computed(() => this.managed.slices().onsiteCheckIn);
  protected readonly isByClient = ({ method }: OnsiteCheckInRecord) => method === OnsiteCheckInMethod.CLIENT;
  protected readonly methodOf = (record: OnsiteCheckInRecord) =>
    serverHtml(record.method_str || (this.isByClient(record) ? 'Checked in at the kiosk' : 'Recorded by staff'));
  protected readonly dateOf = ({ date }: OnsiteCheckInRecord) =>
    this.dateTime.transform(date, DateTime.ONSITE_CHECK_IN_FORMAT, DATE_TIME_PATTERN);

  protected readonly getRecords: LoadPage<OnsiteCheckInRecord> = async ({ offset }) => {
    const { id, full_name } = this.managed.client();
    const { first, last } = this.state.globalState.user;
    return rowsOf(await this.recordsService.getCheckInRecords(id, offset)).map((record) => ({
      ...record,
      trainer_name: record.trainer_name ?? `${first} ${last}`,
      client_name: full_name,
    }));
  };

  protected async onClick(record: OnsiteCheckInRecord): Promise<void> {
    const action = await this.openMenu(this.dateOf(record), EDIT_OR_REMOVE);
    if (action === 'edit') this.openRecord(record);
    if (action === 'remove') this.deleteRecord(record);
  }

  protected openRecord(
    record: OnsiteCheckInRecord = {
      id: 0,
      client_id: this.managed.id(),
      method: OnsiteCheckInMethod.TRAINER,
      date: formatDate(businessNow(), DATE_TIME_PATTERN),
    },
  ): void {
    void this.dialogs.open(OnsiteCheckInRecordFormComponent, { record, records: this.records() });
  }

  private deleteRecord({ id }: OnsiteCheckInRecord): void {
    void this.run({
      removes: true,
      ask: { message: 'Are you sure you want to delete this record?' },
      send: () => this.recordsService.deleteCheckInRecords(String(id)),
      expect: 'success',
      done: 'Check-in record has been deleted',
      refused: 'Unable to delete check-in record',
      stale: [this.records()],
    });
  }
}

export const ClientsOnsiteCheckInPageModule: Routes = [{ path: '', component: ClientsOnsiteCheckInPage }];
