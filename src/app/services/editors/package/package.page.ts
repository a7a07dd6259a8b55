/*
 * Runs the package editor in one of two modes: with a client it assigns a package, without one it
 * saves the template. The mode picks the rules, the rows and the save handler. For a client the
 * constructor may load the DebitSuccess account into the `debit` signal, and the rows are computed
 * again when it arrives. An assignment passes the rules, the repeat check and, for a split, the
 * payment method check before it is sent.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { injectRun } from '#core/feedback/run';
import { isTrue } from '#core/format/checks';
import { DebitsuccessClientSettings } from '#core/models/payments/debitsuccess-record';
import { PaymentGateway } from '#core/models/payments/payment-gateway';
import { injectHandOver } from '#core/page/hand-over';
import { BusinessService } from '#core/rules/business.service';
import { StateService } from '#core/state/state.service';
import { injectMarks } from '#core/ui/form/rules';
import { SettingRows } from '#core/ui/settings/setting-rows';
import { PaymentFormsService } from '#payment-methods/widgets/payment-forms.service';
import { preClientDebitsuccessSettings } from '#payments/data/gateway-forms';
import { PaymentGatewayService } from '#payments/data/payment-gateway.service';
import type { AssignedClient } from '../../data/assigning';
import { PackageService } from '../../data/package.service';
import { ServicesPurchasingControlComponent } from '../../widgets/purchasing-control.widget';
import { EditorFrame } from '../editor-frame.widget';
import { ServiceEditor } from '../service-editor';
import { hasNoCredits, NAME_RULE } from '../service-form';
import { ASSIGNMENT_RULES, getAssignClientParams, packageBody, PackageForm, packageForm } from './package-form';
import { assignmentRows, templateRows } from './package-rows';

/** The client's account at DebitSuccess, where split payments need a sub-account. */
interface Debit {
  /**
   * The server's answer with the gateway's name added, kept to prefill the form that asks for a
   * payment method.
   */
  readonly settings: DebitsuccessClientSettings;
  readonly allowsSubAccounts: boolean;
  readonly hasSubAccounts: boolean;
  readonly hasMethod: boolean;
}

/** Edits a package template, or gives a client a package made from it. */
@Component({
  selector: 'app-services-package',
  imports: [EditorFrame, ServicesPurchasingControlComponent, SettingRows],
  template: `
    <app-service-editor-frame [editor]="editor" (save)="editor.client ? onSaveForClient(editor.client) : onSave()">
      <app-setting-rows [rows]="rows()" [record]="editor.form" [wrong]="marks.wrong()" />
      @if (!editor.client) {
        <app-services-purchasing-control type="package" [service]="editor.form" (stored)="editor.reload()" />
      }
    </app-service-editor-frame>
  `,
})
export class ServicesPackagePage {
  private readonly business = inject(BusinessService);
  private readonly packageService = inject(PackageService);
  private readonly paymentForms = inject(PaymentFormsService);
  private readonly paymentGatewayService = inject(PaymentGatewayService);
  private readonly run = injectRun();
  private readonly state = inject(StateService);
  private readonly handOver = injectHandOver('/services-package');
  /**
   * Undefined until both requests have answered, and for good if either gives nothing or
   * DebitSuccess is not in use. The rows and ensureDebitMethod both have a path for that.
   */
  private readonly debit = signal<Debit | undefined>(undefined);

  /**
   * Field initializers run in order: this one needs `handOver` above it, and `marks` below already
   * reads its client.
   */
  protected readonly editor = new ServiceEditor('package', this.handOver, this.handOver.package, {
    formOf: packageForm,
  });
  protected readonly marks = injectMarks(this.editor.client ? ASSIGNMENT_RULES : [NAME_RULE]);
  protected readonly rows = computed(() => {
    const [editor, debit] = [this.editor, this.debit()];
    if (!editor.client) return templateRows(editor);
    // With an account loaded, its sub-accounts decide whether a split is possible; without one,
    // the price in the draft's settings does. An account that allows sub-accounts but has none
    // gives true for both fields, and so no split.
    return assignmentRows(editor, {
      isShowAllowPayNow: !!debit?.allowsSubAccounts || editor.canChargeStored,
      isWithoutSubRecurring: debit ? !debit.hasSubAccounts : !editor.draft.slice.setting.price,
    });
  });

  constructor() {
    const { client, isDisabledPayment } = this.editor;
    // A constructor cannot wait, so the page starts with the rows for an unknown account and
    // corrects them later.
    if (client && !isDisabledPayment && this.business.isIncludeDebitSuccess())
      void this.getClientDebitsuccess(client.id);
  }

  private async getClientDebitsuccess(clientId: string): Promise<void> {
    const gateway = this.paymentGatewayService;
    const [answer, subAccounts] = await Promise.all([
      this.run.load(() => gateway.getClientDebitsuccess(clientId)),
      this.run.lookUp(() => gateway.getClientDebitsuccessSubAccounts(clientId)),
    ]);
    // One answer without the other is dropped, so the signal never holds half an account.
    if (!answer || !subAccounts) return;
    const settings = { ...answer.success, gateway_name: PaymentGateway.DEBITSUCCESS };
    this.debit.set({
      settings,
      allowsSubAccounts: isTrue(answer.success?.debitsuccess_allow_sub_accounts),
      hasSubAccounts: Array.isArray(subAccounts) && subAccounts.length > 0,
      hasMethod: !gateway.isNoClientCard(settings),
    });
  }

  protected async onSave(): Promise<void> {
    const { editor } = this;
    // The rules come first, so confirmation is asked only for a form that passes them. A refusal
    // ends here with nothing saved.
    if (this.marks.check(editor.draft.record) && (await editor.confirmTemplate(hasNoCredits(editor.form))))
      await editor.save((form) => this.packageService.saveService(packageBody(form)));
  }

  protected async onSaveForClient(client: AssignedClient): Promise<void> {
    const { business, editor } = this;
    // Read before the first await, so the later steps follow the choice as it was at the click.
    const isSplit = editor.form.collect_reccuring_payment_now_for_package;
    if (!this.marks.check(editor.draft.record)) return;
    // Handed over as a function, which leaves it to confirmRepeat when to read the client's
    // packages.
    const readHeld = () => this.packageService.getClientPackages(client.id, true);
    if (!(await editor.confirmRepeat(readHeld))) return;
    // A split needs a payment method to draw on, so it is arranged before anything is sent. If
    // none is added, the assignment stops here.
    if (isSplit && !(await this.ensureDebitMethod(client.id))) return;
    // Expired before the sending, and therefore also when the sending fails.
    if (business.isIncludeDebitSuccess()) this.state.clientsState.management.paymentMethod.setting.expire();
    const send = (form: PackageForm) => this.packageService.saveForClient(getAssignClientParams(form, client.id));
    // The callback opens the debit contract without waiting for it, then returns the outcome of
    // the payment form, or false when no payment was chosen.
    await editor.assign(send, () => {
      if (isSplit && (business.isIncludeEzidebit() || business.isIncludeDebitSuccess()))
        void this.paymentForms.openDebitContract(client);
      return editor.form.isMakePayment && editor.openPaymentForm();
    });
  }

  /** A method that was added is not asked for again when the assignment has to be repeated. */
  private async ensureDebitMethod(clientId: string): Promise<boolean> {
    const debit = this.debit();
    // Without a loaded DebitSuccess account there is nothing to ask for, so the assignment may go
    // on.
    if (!debit || debit.hasMethod) return true;
    const settings = preClientDebitsuccessSettings(debit.settings);
    const hasMethod = await this.paymentForms.openDebitsuccessForm(clientId, settings);
    // A new object is set because a signal ignores a change made inside the one it holds.
    this.debit.set({ ...debit, hasMethod });
    return hasMethod;
  }
}

export const ServicesPackagePageModule: Routes = [{ path: '', component: ServicesPackagePage }];
