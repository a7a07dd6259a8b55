import { Service } from '@angular/core';
import { html } from '#core/format/markup';
import { injectRun } from '#core/feedback/run';
import { injectPrice } from '#core/ui/display/price.pipe';
import { Raw } from '#core/models/record';
import { ClientPackage } from '#core/models/services/client-package';
import { Package } from '#core/models/services/package';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { mayHaveChanged } from '#core/state/topics';
import { eventType, TemplateRecord } from './answers';
import { formatPackages, getPackageClientFormat, PackageHolderRow } from './holding-format';
import { PackageAssignment, PackageBody } from './service-bodies';

interface PackageEdit {
  readonly id: string;
  readonly package_name: string;
  readonly package_description: string;
  /** -1 is unlimited. */
  readonly count_sessions: number | null;
  readonly count_classes: number | null;
  readonly expiry_date: string | null;
  readonly renew: number;
  readonly share_with: readonly string[] | null;
  /** Left out for none. */
  readonly assigned_by_trainer_id?: string;
}

/** What the modes of the management action send beside the package's id. */
interface ManagedFields extends Partial<Pick<ClientPackage, 'expiry_date' | 'renew'>> {
  readonly collect_pay_for_auto_renew?: boolean | number;
  readonly event_type?: string;
  readonly credits_count?: number;
}

// prettier-ignore
const CANCEL_QUESTION = html`Are you sure you want to cancel this Package and move it to history?<br/> <strong>Note: if you also want to delete the related charges already applied to the client, you'll then have to delete the Package from within the 'History' tab</strong>`;

/** Package templates, and the packages that clients hold. An `id` is a client's package, except in `deleteService`. */
@Service()
export class PackageService extends ApiService {
  private readonly price = injectPrice();
  private readonly run = injectRun();

  getAllServices = () => this.hapiGet<readonly TemplateRecord[]>(Package.GET_ALL_SERVICES_REQUEST, { all_items: 1 });
  saveService = (template: PackageBody) => this.hapiSet<ApiActionResult>(Package.SERVICE_REQUEST, template);
  deleteService = (id: string) => this.hapiDelete(Package.SERVICE_REQUEST, id);
  updateForClient = (change: PackageEdit) => this.hapiSet<ApiActionResult>(Package.UPDATE_CLIENT_REQUEST, change);
  saveForClient = (assignment: PackageAssignment) =>
    this.hapiSet<ApiActionResult>(Package.ASSIGN_CLIENT_REQUEST, assignment);

  getClientPackages = (client_id: string, isActive: boolean) =>
    this.hapiGet<readonly object[]>(Package.CLIENT_REQUEST, {
      client_id,
      mode: isActive ? Package.ACTIVE_MODE : Package.HISTORY_MODE,
      page: 1,
    });
  getScheduleData = <Item = Raw>(id: string, isClass: boolean) =>
    this.hapiGet<Readonly<Record<string, Item>>>(Package.GET_SCHEDULE_DATA_REQUEST, {
      package_client_id: id,
      event_type: eventType(isClass),
    });

  saveExpiryDate = ({ id, expiry_date }: Pick<ClientPackage, 'id' | 'expiry_date'>) =>
    this.manage(id, Package.MANAGE_EXPIRY_DATE_MODE, { expiry_date });
  /** `renew` is the new state. */
  saveRenew = ({ id, renew }: Pick<ClientPackage, 'id' | 'renew'>, collect_pay_for_auto_renew?: boolean | number) =>
    this.manage(id, Package.MANAGE_AUTO_RENEW_MODE, { renew, collect_pay_for_auto_renew });
  saveCredit = (id: string, credits_count: number, isClass: boolean) =>
    this.manage(id, Package.MANAGE_CREDIT_MODE, { event_type: eventType(isClass), credits_count });
  cancelClientPackage = (id: string) => this.manage(id, Package.MANAGE_CANCEL_MODE);
  deleteClientPackage = (id: string) => this.manage(id, Package.MANAGE_DELETE_MODE);
  restoreClientPackage = (id: string) => this.manage(id, Package.MANAGE_RESTORE_MODE);

  /** Holder rows don't name their package: give its `name` with them. */
  getPackageClientsFormat(records: unknown, isActive = false, isHolders = false, name = ''): ClientPackage[] {
    const packages =
      isHolders && Array.isArray(records)
        ? records.map((row: PackageHolderRow) => ({ ...getPackageClientFormat(row), name }))
        : records;
    return formatPackages(packages, this.price, isActive);
  }

  /** Resolves with whether it is cancelled, or may be: its editor closes then. */
  onCancel({ id }: Pick<ClientPackage, 'id'>): Promise<boolean> {
    const cancellation = this.run({
      removes: true,
      ask: { header: 'Cancel package', message: CANCEL_QUESTION },
      send: () => this.cancelClientPackage(id),
      expect: 'success',
      done: 'Package has been successfully cancelled',
      refused: 'Unable to cancel this package',
      changes: ['holdings', 'money'],
    });
    return mayHaveChanged(cancellation);
  }

  private manage(id: string, mode: string, fields: ManagedFields = {}) {
    return this.hapiSet<ApiActionResult>(Package.MANAGEMENT_REQUEST, { package_client_id: id, mode, ...fields });
  }
}
