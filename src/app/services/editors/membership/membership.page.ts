/*
 * Runs the membership editor page in two modes, decided by whether the editor holds a client.
 * Without one it loads the client-area settings, shows the template rows and saves the template.
 * With one it shows the assignment rows, fetches a preview of the payment periods whenever the
 * terms change and sends the assignment with the skipped periods. The form lives in the editor;
 * signals derived from it drive the rows, the error marks and the preview. Field order matters, as
 * later fields are built from earlier ones.
 */
import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientAreaService } from '#core/data/client-area.service';
import { DialogService } from '#core/feedback/dialog.service';
import { injectRun } from '#core/feedback/run';
import { formatDate } from '#core/format/dates';
import { Payment } from '#core/models/payments/payment';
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
  MembershipForm,
  membershipForm,
  membershipRules,
  StartSettings,
  START_DATE_RULES,
  totalPayment,
} from './membership-form';
import { assignmentRows, templateRows } from './membership-rows';
import { PreviewPeriod, previewPeriods } from './period-preview';
import { PeriodPreview } from './period-preview.widget';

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
        <app-services-purchasing-control type="membership" [service]="form" (stored)="editor.reload()" />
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
  /**
   * Undefined until the settings have loaded; the rows get an empty object in the meantime.
   */
  private readonly clientAreaSettingsData = signal<StartSettings | undefined>(undefined);
  /**
   * The gateway is asked once, when the page is created, so business has to be initialised above
   * this line.
   */
  private readonly marks = injectMarks(membershipRules(this.business.isSpecialPaymentGateway()));
  /**
   * Kept apart from the other marks because saving a template must not demand a start date.
   */
  private readonly dateMarks = injectMarks(START_DATE_RULES);

  protected readonly costSpecial = costSpecial;
  protected readonly today = formatDate();
  /**
   * Reads handOver while being built, so it must stay below that field.
   */
  protected readonly editor: ServiceEditor<MembershipForm> = new ServiceEditor(
    'membership',
    this.handOver,
    this.handOver.membership,
    { formOf: membershipForm, prepare: () => this.getClientAreaSettings() },
  );
  /** What the payment periods depend on. */
  private readonly terms = computed(() => {
    // A string, because computed values are compared by identity: an object would be new after
    // each recalculation and would empty the preview even when none of these four fields had
    // changed.
    const { assignDate, unlimited_membership, term_count, term_period } = this.form;
    return JSON.stringify({ assignDate, unlimited_membership, term_count, term_period });
  });
  /** The skip marks do not apply to other terms. */
  protected readonly paymentPeriods = linkedSignal<string, readonly PreviewPeriod[]>({
    source: this.terms,
    // New terms empty the list at once, which hides the preview until an answer arrives. Between
    // changes the user's skip marks are kept.
    computation: () => [],
  });
  protected readonly errorFields = computed(() => new Set([...this.marks.wrong(), ...this.dateMarks.wrong()]));
  protected readonly rows = computed(() =>
    this.editor.client
      ? assignmentRows(this.editor, this.business)
      : templateRows(this.editor, this.business, this.clientAreaSettingsData() ?? {}),
  );

  constructor() {
    effect(() => {
      // This read is the effect's one dependency. The method below reads more of the form, and
      // without untracked an edit to any of those fields would request the periods again.
      const terms = this.terms();
      untracked(() => this.onGenerateRecurringPeriods(terms));
    });
    effect(() => {
      // A total of 300 offers the one-off purchase with its formatted price, while a total of 0
      // withdraws the offer.
      const total = totalPayment(this.form);
      Object.assign(this.form, { showOnceOffPurchase: total > 0, upFrontPrice: this.editor.currency.price(total) });
    });
  }

  /**
   * A getter, so that the form is looked up in the editor at each use and not remembered from when
   * the page was created.
   */
  protected get form(): MembershipForm {
    return this.editor.form;
  }

  private async getClientAreaSettings(): Promise<StartSettings | undefined> {
    // An assignment does not show the start rule rows, so the request is spared.
    if (this.editor.client) return undefined;
    const settings = await this.run.load(() => this.clientAreaService.getClientAreaSettings<StartSettings>());
    // A load that brings nothing keeps the settings from an earlier one.
    if (settings) this.clientAreaSettingsData.set(settings);
    return this.clientAreaSettingsData();
  }

  private onGenerateRecurringPeriods(terms: string): void {
    // The empty date is tested before the rules run, so a page that has just opened does not
    // already count the required date as broken.
    if (!this.editor.client || !this.form.assignDate || !this.dateMarks.check(this.editor.draft.record)) return;
    void this.run({
      send: () => this.membershipService.getRecurringPeriodsGenerate(this.form),
      done: null,
      busy: null,
      // Answers can arrive late. If the user changed the date or term in the meantime, the terms
      // no longer match those of the request and the old periods are ignored.
      next: (answer) => terms === this.terms() && this.paymentPeriods.set(previewPeriods(answer)),
    });
  }

  protected async onSave(): Promise<void> {
    const { editor } = this;
    // The rules come first, so the user is asked to confirm only a form that can be saved.
    // Declining sends nothing.
    if (this.marks.check(editor.draft.record) && (await editor.confirmTemplate(hasNoCredits(this.form))))
      await editor.save((form) => this.membershipService.saveService(membershipBody(form)));
  }

  protected async onSaveForClient(client: AssignedClient): Promise<void> {
    const { editor } = this;
    const { record } = editor.draft;
    // The date rules run only after the others have passed, so a date error may first appear on a
    // second attempt.
    if (!this.marks.check(record) || !this.dateMarks.check(record)) return;
    // Passed on as a function, so the client's memberships are requested when confirmRepeat calls
    // it and not before.
    const readHeld = () => this.membershipService.getClientMemberships(client.id, true);
    if (!(await editor.confirmRepeat(readHeld))) return;
    // The periods are read at the moment of sending, so skip marks set up to then are included.
    const send = (form: MembershipForm) =>
      this.membershipService.saveForClient(assignmentBody(form, client.id, this.paymentPeriods()));
    await editor.assign(send, async ({ success }) => {
      const { form } = this;
      // Opening the contract is not awaited, so it does not hold up the steps after it.
      if (form.connect_rec_payment && this.business.isIncludeEzidebit())
        void this.paymentForms.openDebitContract(client);
      if (!form.payNow) return;
      // The answer's success value is passed as membership_client_id, which ties the payment to
      // the membership just assigned. Amount and client are fixed in the dialog: three periods at
      // 100 ask for exactly 300.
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
