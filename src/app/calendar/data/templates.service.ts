import { Service } from '@angular/core';
import { modelsOf } from '#core/format/lists';
import { ClassTemplate } from '#core/models/calendar/class-template';
import { SessionTemplate } from '#core/models/calendar/session-template';
import { ApiActionResult } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { StorageKeys } from '#core/base/storage-keys';
import { asModels } from './as-models';

interface TemplateModel<T> {
  new (record?: object | null): T;
  readonly CODE: string;
  readonly GET_ALL_SERVICES_REQUEST: string;
  readonly SERVICE_REQUEST: string;
  readonly DEFAULT_TEMPLATE: { readonly id: ''; readonly name: string };
}

interface SavedTemplate extends ApiActionResult {
  readonly id?: string;
}

/** What class and session templates both send. Each kind adds members of its own. */
interface TemplateBody {
  readonly id?: string | null;
  readonly name: string;
  readonly duration_m: number;
  readonly rate: number;
  readonly enable_booking: 0 | 1;
}

/** The templates of one kind of event. Their list is kept for a while on the device. */
abstract class TemplateService<T extends { readonly order: number }> extends ApiService {
  protected abstract readonly Template: TemplateModel<T>;
  protected abstract readonly emptyText: string;

  async getAll(refreshTime: number = StorageKeys.TIME_REFRESH_30MINS): Promise<T[]> {
    const records = await this.getStorageData<object[]>(this.Template.CODE, refreshTime);
    return modelsOf(this.Template, records);
  }

  /** Led by an entry that stands for no template. */
  async getAllWithDefault(): Promise<T[]> {
    const templates = await this.getAll();
    const { DEFAULT_TEMPLATE: none } = this.Template;
    return [new this.Template(templates.length ? none : { ...none, name: this.emptyText }), ...templates];
  }

  /** For the catalogue: asks the service each time. */
  async getAllServices() {
    const reply = await this.hapiGet(this.Template.GET_ALL_SERVICES_REQUEST);
    return asModels(reply, this.Template, (a, b) => a.order - b.order);
  }

  /** Without an id it is a new one. */
  saveService = (template: TemplateBody) => this.hapiSet<SavedTemplate>(this.Template.SERVICE_REQUEST, template);
  deleteService = (id: string) => this.hapiDelete(this.Template.SERVICE_REQUEST, id);
  refreshStorage = () => this.refreshStorageTime(this.Template.CODE);
}

@Service()
export class ClassTmpService extends TemplateService<ClassTemplate> {
  protected readonly Template = ClassTemplate;
  protected readonly emptyText = 'No class templates created';
}

@Service()
export class SessionTmpService extends TemplateService<SessionTemplate> {
  protected readonly Template = SessionTemplate;
  protected readonly emptyText = 'No session templates created';
}
