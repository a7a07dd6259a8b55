import { inject, signal } from '@angular/core';
import { injectPickClients } from '#clients/widgets/pick-clients';
import { findById, isSameId } from '#core/base/records-by-id';
import { ServiceCateService, ServiceType } from '#core/data/service-cate.service';
import { TrainerService } from '#core/data/trainer.service';
import { AlertService } from '#core/feedback/alert.service';
import { DialogService } from '#core/feedback/dialog.service';
import { LoaderService } from '#core/feedback/loader.service';
import { html, Text } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { isTrainer, Trainer } from '#core/models/account/trainer';
import { listOf } from '#core/format/lists';
import { Payment } from '#core/models/payments/payment';
import { PaymentCategory } from '#core/models/payments/payment-category';
import { Draft, injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { Raw } from '#core/models/record';
import { ApiActionResult, ApiReply } from '#core/models/api-reply';
import { BusinessService } from '#core/rules/business.service';
import { CatalogueItem } from '#core/state/slices/services';
import { StateService } from '#core/state/state.service';
import { injectCurrency } from '#payments/data/currency';
import { PaymentCategoryService } from '#payments/data/payment-category.service';
import { PaymentModalComponent } from '#payments/widgets/payment.dialog';
import type { Assigning } from '../data/assigning';
import { CATALOGUE_KINDS } from '../data/catalogue-kinds';
import { MembershipService } from '../data/membership.service';
import { PackageService } from '../data/package.service';
import { ProductService } from '../data/product.service';
import { PromoCodeService } from '../data/promo-code.service';
import { EDITOR_TEXTS } from './editor-texts';
import { costSpecial, Opening, priceOf, ServiceForm } from './service-form';

const SERVICES = { membership: MembershipService, package: PackageService, product: ProductService };

type TemplateService = Pick<ProductService, 'deleteService'>;
type Send<Form> = (form: Form) => Promise<ApiReply<ApiActionResult & { readonly id?: string }> | undefined>;

interface Source<Form, Item, Settings> {
  readonly formOf: (item: Item, opening: Opening, settings?: Settings) => Form;
  /** Reads what `formOf` needs besides the template. */
  readonly prepare?: () => Promise<Settings | undefined>;
}

/**
 * The state and the steps that the editors of memberships, packages and products share. Needs an injection context. A
 * template is saved on top of what others have changed; a client gets the terms that show.
 */
export class ServiceEditor<
  Form extends ServiceForm = ServiceForm,
  Item extends Partial<CatalogueItem> = Partial<CatalogueItem>,
  Settings = unknown,
> {
  private readonly alert = inject(AlertService);
  private readonly business = inject(BusinessService);
  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(LoaderService);
  private readonly navParams = inject(NavParamsService);
  private readonly paymentCategoryService = inject(PaymentCategoryService);
  private readonly pick = injectPickClients();
  private readonly promoCodeService = inject(PromoCodeService);
  private readonly run = injectRun();
  private readonly serviceCateService = inject(ServiceCateService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly trainerService = inject(TrainerService);
  private readonly service: TemplateService;

  readonly type: ServiceType;
  readonly draft: Draft<Form>;
  /** The client who is given the template. Without one the template itself is edited. */
  readonly client: Assigning['client'];
  readonly currency = injectCurrency();
  readonly paymentCategories = signal<readonly PaymentCategory[]>([]);
  readonly trainers = signal<readonly Trainer[]>([]);
  readonly isDisabledPayment = !this.business.trainerAllowed(Trainer.MAKE_PAYMENT_ON_RECONCILE_FORM_PERMISSION);

  constructor(
    type: ServiceType,
    { client, isNew }: Assigning,
    item: Item,
    { formOf, prepare }: Source<Form, Item, Settings>,
  ) {
    this.type = type;
    this.service = inject<TemplateService>(SERVICES[type]);
    this.client = isNew ? undefined : client;
    const trainerId = this.state.globalState.user.account_owner_trainer_id ?? Trainer.NO_ASSIGNED_TRAINER.id;
    const paysAtOnce = !this.isDisabledPayment && !!this.client?.force_clientpay_type;
    const opening = { categoryId: this.slice.currentCategoryId, trainerId, client, paysAtOnce };
    const read = () =>
      Promise.all([
        item.id ? this.slice.renew(item as CatalogueItem) : item,
        this.client ? this.promoCodeService.getByService() : [],
        prepare?.(),
      ]);
    const load = async () => {
      // Nobody is charged before the price and the codes show.
      const [current, codes, settings] = await (this.client ? this.loader.hold(read) : read());
      const form = formOf(current as Item, opening, settings);
      // The chosen code counts although the codes did not load again.
      const known = codes ?? this.form.assignDiscountCodes;
      form.assignDiscountCodes = known.filter(({ id }) => findById(form.discounts_ids, id));
      return form;
    };
    this.draft = injectDraft({ first: () => formOf(item, opening), load });
    void this.initialData();
  }

  /** After a change that is stored without `save`. */
  reload(): void {
    void this.draft.slice.load(this.draft.load);
  }

  get form(): Form {
    return this.draft.record();
  }

  get slice() {
    return this.state.servicesState[this.type];
  }

  /** What the client holds, as far as the app knows: the list is that of the client whose profile is open. */
  private get held(): readonly object[] | undefined {
    const { currentItem, memberships, packages, products } = this.state.clientsState.management;
    const { isInit, isStale, items } = {
      membership: memberships.active,
      package: packages.active,
      product: products,
    }[this.type];
    return isInit && !isStale && isSameId(currentItem?.id, this.client?.id) ? items : undefined;
  }

  get kind() {
    return CATALOGUE_KINDS[this.type];
  }

  get title(): string {
    const { client, form, type } = this;
    return client ? `Assign ${type} to ${client.first} ${client.last}` : `${form.id ? 'Edit' : 'Add'} ${type}`;
  }

  /** Paysmart's stored methods can't be charged from the app. */
  get canChargeStored(): boolean {
    return !!this.client?.force_clientpay_type && !this.business.isIncludePaysmart();
  }

  get storedText(): string {
    return this.client && this.canChargeStored
      ? `(use stored ${this.business.getMethodTypeByClient(this.client)})`
      : '';
  }

  /** The select of a failed look-up stays empty and keeps its value. */
  private async initialData(): Promise<void> {
    await this.loader.hold(() =>
      Promise.all(
        [
          this.paymentCategoryService.getAllWithDefault().then((categories) => this.paymentCategories.set(categories)),
          ...(this.client ? [this.readTrainers()] : []),
        ].map((lookUp) => lookUp.catch(this.toast.failure)),
      ),
    );
  }

  private async readTrainers(): Promise<void> {
    this.trainers.set((await this.trainerService.getAllWithDefault()).filter(isTrainer));
  }

  async openFamilyMemberSelection(): Promise<void> {
    const family = (this.client?.familyAccounts ?? []).map((one) => ({
      ...one,
      full_name: `${one.first} ${one.last}`,
    }));
    const ids = await this.pick.members(family, this.form.familyMembersSelected);
    if (ids) this.form.familyMembersSelected = ids;
  }

  /** Asks about a template without a price, and about one without credits. */
  async confirmTemplate(hasNoCredits = false): Promise<boolean> {
    const { form, type } = this;
    if (!priceOf(form)) {
      const word = form.id ? 'update' : 'set';
      const message = html`Your ${type} price is ${word} to <b>${this.currency.price(0)}</b>, is this okay?`;
      if (!(await this.alert.confirm({ header: 'Confirm price', message }))) return false;
    }
    const message = `You haven't allocated any session or class credits for this ${type}, is this okay?`;
    return !hasNoCredits || !!(await this.alert.confirm({ message }));
  }

  /** `finish` runs after the save and before the page is left. It shows the toast of success itself. */
  async save(send: Send<Form>, finish?: (id: string | undefined) => Promise<void>): Promise<void> {
    const { created, updated, notSaved } = EDITOR_TEXTS[this.type];
    const isUpdate = !!this.form.id;
    await this.draft.save({
      once: !isUpdate && [`new ${this.type}`],
      send,
      expect: 'success',
      done: finish ? null : isUpdate ? updated : created,
      refused: notSaved,
      stale: [this.slice],
      then: ({ id }) => finish?.(id),
      next: () => this.navParams.backTo(this.kind.listRoute),
    });
  }

  onDelete(id: string): void {
    const { removed, notRemoved } = EDITOR_TEXTS[this.type];
    void this.run({
      removes: true,
      ask: { message: `Are you sure you want to remove this ${this.type}?` },
      send: () => this.service.deleteService(id),
      done: removed,
      refused: notRemoved,
      stale: [this.slice],
      next: () => this.navParams.backTo(this.kind.listRoute),
    });
  }

  /**
   * Asks when the client holds the template already. While the client's list has not loaded, and after an assignment
   * whose answer was lost, only the server knows.
   */
  async confirmRepeat(read: () => Promise<ApiReply<readonly object[]> | undefined>): Promise<boolean> {
    const known = this.held ?? (await this.run.load(read));
    if (!known) return false;
    if (!listOf<Raw>(known).some((one) => String(one[`${this.type}_id`]) === String(this.form.id))) return true;
    const message = `This ${this.type} has already been assigned to this client previously, do you wish to continue and add it anyway?`;
    return !!(await this.alert.confirm({ message }));
  }

  /** After success it runs `pay`, then opens the client's services, whether or not a payment was made. */
  async assign(send: Send<Form>, pay: (answer: ApiActionResult) => unknown): Promise<void> {
    const { assigned, notAssigned } = EDITOR_TEXTS[this.type];
    await this.run({
      once: [`assign ${this.type}`, this.client?.id],
      send: () => send(this.form),
      expect: 'success',
      done: assigned,
      refused: notAssigned,
      changes: ['holdings', 'money'],
      next: async (answer) => {
        await pay(answer);
        this.serviceCateService.onBackRoute(this.type, true, true);
      },
    });
  }

  openPaymentForm(warning?: Text) {
    const payment = Payment.startFor(this.client, { amount: costSpecial(this.form), notes: this.form.name });
    return this.dialogs.open(PaymentModalComponent, { payment, allowSelectClient: false, warning });
  }
}
