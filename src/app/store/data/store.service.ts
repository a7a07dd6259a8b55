import { inject, Service } from '@angular/core';
import { ServiceCateService } from '#core/data/service-cate.service';
import { injectRun } from '#core/feedback/run';
import { Services } from '#core/models/services/services';
import { AppliedCode, StoreItem } from '#core/models/services/store-item';
import { StoreKindKey, StoreSetting } from '#core/models/services/store-setting';
import { NavParamsService } from '#core/page/nav-params.service';
import { orNone } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { rowsOf } from '#core/state/list-state';
import { dataOf } from '#core/state/loaded-state';
import { BuyBody } from './buy-body';
import { KindHandOver } from './hand-overs';
import { inCategory, itemsOf, readStore, StoreData } from './store-offer';

/** The client store's requests, and the ways between its menu and its lists. */
@Service()
export class StoreService extends ApiService {
  private readonly navParams = inject(NavParamsService);
  private readonly serviceCateService = inject(ServiceCateService);
  private readonly run = injectRun();

  /** Without `success` the code is not valid. */
  checkPromoCode = async (mode: StoreKindKey, item_id: string, promocode: string) =>
    orNone(
      await this.hapiGet<AppliedCode & { readonly fail?: unknown }>(StoreItem.CHECK_PROMOCODE_REQUEST, {
        get_params: { mode, item_id, promocode },
      }),
    );
  checkDuplicateItem = (mode: StoreKindKey, item_id: string) =>
    this.hapiGet<{ readonly has_duplicate?: unknown }>(StoreItem.CHECK_DUPLICATE_ITEM_REQUEST, {
      get_params: { mode, item_id },
    });
  buyItem = (body: BuyBody) =>
    this.hapiSet<{ readonly success?: unknown; readonly error_message?: string }>(StoreItem.BUY_ITEM_REQUEST, body);

  get storeSettings(): StoreSetting {
    return this.state.storeState.setting;
  }

  /** The loader of `storeState`. A refusal is thrown. */
  async getClientData(): Promise<StoreSetting> {
    const { storeState } = this.state;
    const setting = this.settingOf(dataOf(await this.getData()));
    storeState.choices.clear();
    return setting;
  }

  /** The same, together with the categories of a kind. */
  async getKindData(type: StoreKindKey): Promise<StoreSetting> {
    const categories = this.state.storeState[type].load(async () => rowsOf(await this.serviceCateService.getAll(type)));
    return (await Promise.all([this.getClientData(), categories]))[0];
  }

  /** Brings prices and payment flags up to date before a purchase, and keeps what the client has chosen. */
  async refreshSettings(): Promise<boolean> {
    const { storeState } = this.state;
    const data = await this.run.load(() => this.getData());
    if (data) await storeState.load(async () => this.settingOf(data));
    return !!data;
  }

  /** The categories that hold something on offer. */
  categoriesOf(kind: KindHandOver) {
    const items = itemsOf(this.storeSettings, kind);
    return this.state.storeState[kind.type].setting.filter(({ id }) => inCategory(items, id).length);
  }

  /** Opens the categories of a kind, or its list at once where it has none. */
  async getStoreCategories(kind: KindHandOver): Promise<void> {
    const slice = this.state.storeState[kind.type];
    if (slice.isExpired()) {
      const categories = await this.run.load(() => this.serviceCateService.getAll(kind.type));
      if (!categories) return;
      await slice.load(async () => categories);
    }
    await (this.categoriesOf(kind).length ? this.navParams.open('/stores-categories', kind) : this.openOnlyList(kind));
  }

  openOnlyList({ type, trip }: KindHandOver, replaceUrl = false): Promise<boolean> {
    const handOver = { type, trip, currentCategoryId: Services.OTHER_CATEGORY_ID, isOnlyOneCategory: true };
    return this.navParams.open(`/stores-${type}-list`, handOver, { replaceUrl });
  }

  /** Back to the menu from which the client came. */
  onBackRoute({ trip }: KindHandOver): Promise<boolean> {
    return trip ? this.navParams.backTo('/stores-booking-menu', trip) : this.navParams.backTo('/tabs/stores');
  }

  private getData = () => this.hapiGet<StoreData>(StoreItem.GET_DATA_REQUEST);
  private settingOf = (data: StoreData) => readStore(data, !!this.state.globalState.user.payment_gateway);
}
