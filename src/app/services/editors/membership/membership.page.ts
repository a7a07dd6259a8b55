import { Component, computed, effect, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientAreaService } from '#core/data/client-area.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { formatDate } from '#core/format/dates';
import { Payment } from '#core/models/payments/payment';
import { ServiceMembership } from '#core/models/services/service-membership';
import { injectHandOver } from '#core/page/hand-over';
import { BusinessService } from '#core/rules/business.service';
import { DateControlComponent } from '#core/ui/form/date-control';
import { Field } from '#core/ui/form/field';
import { injectMarks } from '#core/ui/form/rules';
import { SettingRows, Slot } from '#core/ui/settings/setting-rows';
import { PaymentFormsService } from '#payment-methods/widgets/payment-forms.service';
import { AddPaymentModalComponent } from '#payments/widgets/add-payment.dialog';
import type { AssignedClient } from '../../data/assigning';
import { MembershipService } from '../../data/membership.service';
import { ServicesPurchasingControlComponent } from '../../widgets/purchasing-control.widget';
import { EditorFrame } from '../editor-frame.widget';
import { ServiceEditor } from '../service-editor';
import { costSpecial, hasNoCredits } from '../service-form';
import {
  assignmentBody,
  membershipBody,
  membershipForm,
  membershipRules,
  START_DATE_RULES,
  totalPayment,
} from './membership-form';
import { assignmentRows, templateRows } from './membership-rows';
import { PreviewPeriod, previewPeriods } from './period-preview';
import { PeriodPreview } from './period-preview.widget';
import { showStartRule, StartSettings } from './start-rule-rows';

/** Edits a membership template, or gives a client a membership made from it. */
@Component({
  selector: 'app-services-membership',
  imports: [
    DateControlComponent,
    EditorFrame,
    Field,
    PeriodPreview,
    ServicesPurchasingControlComponent,
    SettingRows,
    Slot,
  ],
  template: `
    <app-service-editor-frame [editor]="editor" (save)="editor.client ? onSaveForClient(editor.client) : onSave()">
      <app-setting-rows [rows]="rows()" [record]="form" [wrong]="errorFields()">
        <ng-template appSlot="fixedDate">
          <app-field label="Date">
            <app-date-control
              [minDate]="today"
              [disabled]="form.isUseGlobalSetting"
              [(model)]="form.membership_enforce_fixed_start_date"
            />
          </app-field>
        </ng-template>
      </app-setting-rows>
      @if (!editor.client) {
        <app-services-purchasing-control type="membership" [service]="form" />
      } @else if (paymentPeriods().length) {
        <app-period-preview
          [amount]="costSpecial(form)"
          [isRollover]="form.unlimited_membership"
          [(periods)]="paymentPeriods"
        />
      }
    </app-service-editor-frame>
  `,
})
export class ServicesMembershipPage {
  private readonly business = inject(BusinessService);
  private readonly clientAreaService = inject(ClientAreaService);
  private readonly dialogs = inject(DialogService);
  private readonly membershipService = inject(MembershipService);
  private readonly paymentForms = inject(PaymentFormsService);
  private readonly run = injectRun();
  private readonly handOver = injectHandOver('/services-membership');
  private readonly template: Partial<ServiceMembership> = this.handOver.membership;
  private readonly clientAreaSettingsData = signal<StartSettings>({});
  private readonly previewCount = signal(0);
  private readonly marks = injectMarks(membershipRules(this.business.isSpecialPaymentGateway()));
  private readonly dateMarks = injectMarks(START_DATE_RULES);

  protected readonly costSpecial = costSpecial;
  protected readonly today = formatDate();
  protected readonly editor = new ServiceEditor('membership', this.handOver, (at) => membershipForm(this.template, at));
  protected readonly form = this.editor.form;
  protected readonly paymentPeriods = signal<readonly PreviewPeriod[]>([]);
  protected readonly errorFields = computed(() => new Set([...this.marks.wrong(), ...this.dateMarks.wrong()]));
  protected readonly rows = computed(() =>
    this.editor.client
      ? assignmentRows(this.editor, this.business, () => this.onGenerateRecurringPeriods())
      : templateRows(this.editor, this.business, this.clientAreaSettingsData()),
  );

  constructor() {
    if (this.editor.client) return;
    void this.getClientAreaSettings();
    effect(() => {
      const total = totalPayment(this.form);
      Object.assign(this.form, { showOnceOffPurchase: total > 0, upFrontPrice: this.editor.currency.price(total) });
    });
  }

  private async getClientAreaSettings(): Promise<void> {
    const settings = await this.run.load(() => this.clientAreaService.getClientAreaSettings<StartSettings>());
    if (!settings) return;
    this.clientAreaSettingsData.set(settings);
    showStartRule(this.form, this.form.isUseGlobalSetting ? settings : this.template, settings);
  }

  /** Removes the old rows at once: their skip marks do not apply to the new terms. */
  private onGenerateRecurringPeriods(): void {
    const count = this.previewCount() + 1;
    this.previewCount.set(count);
    this.paymentPeriods.set([]);
    if (!this.form.assignDate || !this.dateMarks.check(this.form)) return;
    void this.run({
      send: () => this.membershipService.getRecurringPeriodsGenerate(this.form),
      done: null,
      busy: null,
      next: (answer) => count === this.previewCount() && this.paymentPeriods.set(previewPeriods(answer)),
    });
  }

  protected async onSave(): Promise<void> {
    const { editor, form } = this;
    if (this.marks.check(form) && (await editor.confirmTemplate(hasNoCredits(form))))
      await editor.save(() => this.membershipService.saveService(membershipBody(form)));
  }

  protected async onSaveForClient(client: AssignedClient): Promise<void> {
    const { editor, form } = this;
    if (!this.marks.check(form) || !this.dateMarks.check(form)) return;
    const readHeld = () => this.membershipService.getClientMemberships(client.id, true);
    if (!(await editor.confirmRepeat(readHeld))) return;
    const send = () => this.membershipService.saveForClient(assignmentBody(form, client.id, this.paymentPeriods()));
    await editor.assign(send, async ({ success }) => {
      if (form.connect_rec_payment && this.business.isIncludeEzidebit())
        void this.paymentForms.openDebitContract(client);
      if (!form.payNow) return;
      await this.dialogs.open(AddPaymentModalComponent, {
        payment: Payment.startFor(client, { amount: totalPayment(form) }),
        onlyPayment: true,
        allowSelectClient: false,
        extraParams: { membership_client_id: success, upfront_paid: 1 },
        disableAmount: true,
      });
    });
  }
}

export const ServicesMembershipPageModule: Routes = [{ path: '', component: ServicesMembershipPage }];
