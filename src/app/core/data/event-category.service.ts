import { Service } from '@angular/core';
import { modelsOf } from '../format/lists';
import { EventCategory } from '../models/calendar/event-category';
import { ApiActionResult } from '../models/api-reply';
import { ApiService } from '../remote/api.service';
import { StorageKeys } from '../base/storage-keys';
import { findById, withoutRecord, withRecord } from '../base/records-by-id';

/** The categories of classes and of sessions, kept for 30 minutes. */
@Service()
export class EventCategoryService extends ApiService {
  /** Both kinds, unless one is asked for. */
  async getAll(isClass?: boolean | null): Promise<EventCategory[]> {
    const records = await this.getStorageData<object[]>(EventCategory.CODE, StorageKeys.TIME_REFRESH_30MINS);
    const categories = modelsOf(EventCategory, records);
    return categories.filter((category) => isClass == null || category.is_class === isClass);
  }

  async getAllWithDefault(isClass?: boolean | null): Promise<EventCategory[]> {
    return [new EventCategory(EventCategory.NO_ASSIGNED_CATEGORY), ...(await this.getAll(isClass))];
  }

  getAllClassCategories = () => this.getAll(true);

  getById = (categories: readonly EventCategory[], id: string) => findById(categories, id);
  getNameById = (categories: readonly EventCategory[], id: string) =>
    findById(categories, id)?.name || EventCategory.NO_ASSIGNED_CATEGORY.name;

  setCategory = (category: Partial<EventCategory>) =>
    this.hapiSet<ApiActionResult>(EventCategory.EVENT_CATEGORY_REQUEST, category);
  deleteCategory = ({ id }: Pick<EventCategory, 'id'>) => this.hapiDelete(EventCategory.EVENT_CATEGORY_REQUEST, id);

  refreshStorage = () => this.refreshStorageTime(EventCategory.CODE);
  updateInStorage = (category: EventCategory) =>
    this.patchStorageData<EventCategory>(EventCategory.CODE, (list) => withRecord(list, category, 'last'));
  deleteInStorage = (id: string) =>
    this.patchStorageData<EventCategory>(EventCategory.CODE, (list) => withoutRecord(list, id));

  // No screen uses what follows.

  getAllSessionCategories = () => this.getAll(false);
  getColorById = (categories: readonly EventCategory[], id: string) =>
    findById(categories, id)?.color || EventCategory.DEFAULT_COLOR;
}
