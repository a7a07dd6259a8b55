import { Component, inject, input, OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { isActiveMainAccount } from '#clients/widgets/pick-clients';
import { TrainerService } from '#core/data/trainer.service';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { PaymentCategory } from '#core/models/payments/payment-category';
import { live } from '#core/state/live';
import { Choice, optionsOf } from '#core/ui/form/choice';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { TapRow } from '#core/ui/form/tap-row';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { TrainerSelectionComponent } from '#core/ui/pickers/trainer-selection';
import { PaymentCategoryService } from '#payments/data/payment-category.service';
import { injectOwnClients } from '../data/own-clients';
import { NO_FILTER, PaymentFilter } from './payment-filter';

interface FilterResult {
  readonly filter: PaymentFilter;
  /** None from the back arrow: the values are kept for the next time, and not applied. */
  readonly role?: 'save' | 'clear';
}

@Component({
  selector: 'app-payment-filter-modal',
  imports: [Card, Choice, DateControlComponent, Field, Frame, IonButton, TapRow],
  template: `
    <app-frame title="Filter payments" action="Save" [back]="close" (confirm)="close('save')">
      <app-card>
        <app-field label="Payment category"
          ><app-choice [options]="categories()" [(chosen)]="form.category_id"
        /></app-field>
        <app-tap-row label="Select clients" [value]="countText(form.selectedClientIds)" (open)="selectClients()" />
        <app-tap-row label="Select trainers" [value]="countText(form.selectedTrainerIds)" (open)="selectTrainers()" />
        <div class="side-by-side">
          <app-field label="From date"><app-date-control [(model)]="form.fromDate" /></app-field>
          <app-field label="To date"><app-date-control [(model)]="form.toDate" /></app-field>
        </div>
      </app-card>
      <ion-button second fill="outline" (click)="close('clear')">Clear filter</ion-button>
    </app-frame>
  `,
})
export class PaymentFilterModalComponent implements OnInit {
  readonly dataFilter = input(NO_FILTER);

  readonly dialog = inject<DialogRef<FilterResult>>(DialogRef);
  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(LoaderService);
  private readonly paymentCategory = inject(PaymentCategoryService);
  private readonly trainerService = inject(TrainerService);
  private readonly ownClients = injectOwnClients();

  protected readonly form = live<PaymentFilter>({ ...NO_FILTER });
  protected readonly categories = signal(optionsOf([PaymentCategory.DEFAULT_CATEGORY]));
  protected readonly countText = ({ length }: readonly string[]) => `${length || 'All'} selected`;
  protected readonly close = (role?: FilterResult['role']) =>
    this.dialog.close({ role, filter: role === 'clear' ? NO_FILTER : { ...this.form } });

  ngOnInit(): void {
    Object.assign(this.form, this.dataFilter());
    void this.paymentCategory.getAllWithDefault().then((categories) => this.categories.set(optionsOf(categories)));
  }

  protected async selectClients(): Promise<void> {
    const ids = await this.ownClients.pick(this.form.selectedClientIds, { only: isActiveMainAccount });
    if (ids) this.form.selectedClientIds = ids;
  }

  protected async selectTrainers(): Promise<void> {
    const trainers = await this.loader.hold(() => this.trainerService.getAll());
    const inputs = { trainers, selectedIds: this.form.selectedTrainerIds, isShowSelectAll: true, isManage: true };
    const choice = await this.dialogs.open(TrainerSelectionComponent, inputs);
    if (choice?.isChanges) this.form.selectedTrainerIds = choice.selectedIds;
  }
}
