import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Trainer } from '#core/models/account/trainer';
import { RecurringPaymentRow } from '#core/models/payments/recurring-payment';
import { injectManagedClient } from '#core/data/managed-client';
import { BusinessService } from '#core/rules/business.service';
import { LoadPage, rowsOf } from '#core/state/list-state';
import { injectMenu } from '#core/ui/layout/menu';
import { List } from '#core/ui/lists/list';
import { Row } from '#core/ui/lists/row.directive';
import { RecurringPaymentsService } from '../data/recurring-payments.service';
import { NO_METHOD_IMAGE } from '../panel/panel-view';
import { injectOpenSchedule } from '../schedule/open-schedule';
import { injectScheduleActions } from '../schedule/schedule-actions';
import { mayStartSchedule, scheduleMenu } from '../schedule/schedule-rules';
import { RecurringPaymentCard } from './recurring-payment-card.widget';

/** The managed client's recurring payments, each with its menu. */
@Component({
  selector: 'app-clients-recurring-card-payments-component',
  imports: [IonButton, IonIcon, List, RecurringPaymentCard, Row],
  template: `
    <app-list
      [load]="load"
      emptyText="No recurring payments found"
      [emptyImage]="EMPTY_IMAGE"
      moreText="Loading more events..."
    >
      <app-recurring-payment-card *appRow="let row of localState()" hasMenu [item]="row" (open)="openActions(row)" />
      @if (isShowRecurringButton()) {
        <ion-button empty (click)="openRecurringSchedule(managed.client())">
          <ion-icon slot="start" name="add-outline" aria-hidden="true" />New recurring payment
        </ion-button>
      }
    </app-list>
  `,
})
export class ClientsRecurringCardPaymentsComponent {
  private readonly business = inject(BusinessService);
  private readonly requests = inject(RecurringPaymentsService);
  private readonly actions = injectScheduleActions();
  private readonly openMenu = injectMenu();
  protected readonly managed = injectManagedClient();
  protected readonly openRecurringSchedule = injectOpenSchedule();

  protected readonly EMPTY_IMAGE = NO_METHOD_IMAGE;
  protected readonly localState = computed(() => this.managed.slices().paymentMethod.recurringPayments);
  protected readonly isShowRecurringButton = computed(() =>
    mayStartSchedule(
      this.managed.slices().paymentMethod.setting.setting,
      this.managed.client(),
      this.business.trainerAllowed(Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION),
    ),
  );
  protected readonly load: LoadPage<RecurringPaymentRow> = async ({ offset }) =>
    rowsOf(await this.requests.getRecurringPayments(this.managed.id(), offset));

  protected async openActions(row: RecurringPaymentRow): Promise<void> {
    const client = this.managed.client();
    const action = await this.openMenu(row.name, scheduleMenu(row), 'Close');
    if (action === 'edit' || action === 'view') await this.openRecurringSchedule(client, row, action === 'edit');
    else if (action) await this.actions[action === 'changePause' ? 'pause' : action](row, client);
  }
}
