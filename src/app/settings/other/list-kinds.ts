import { inject } from '@angular/core';
import { EventLocationService } from '#calendar/data/event-location.service';
import { EventCategoryService } from '#core/data/event-category.service';
import { EventCategory } from '#core/models/calendar/event-category';
import { EventLocation } from '#core/models/calendar/event-location';
import { PaymentCategory } from '#core/models/payments/payment-category';
import { ApiReply, Expectation } from '#core/models/api-reply';
import { ApiService } from '#core/remote/api.service';
import { rowsOf } from '#core/state/list-state';
import { ExpensesCategoryService } from '#finances/data/expenses-category.service';
import { PaymentCategoryService } from '#payments/data/payment-category.service';

/** Only event categories have a kind and colours. */
export type ListEntry = Pick<EventCategory, 'id' | 'name'> & Partial<EventCategory>;

/** One of the business's reference lists: its texts and its requests. */
export interface ListKind {
  readonly key: string;
  readonly title: string;
  readonly addLabel: string;
  /** In the failure texts: "Unable to save event location", "Unable to delete event location". */
  readonly noun: string;
  readonly removeVerb: 'delete' | 'remove';
  /** The texts of the rename and delete questions. Without them an entry opens in the category editor. */
  readonly prompts?: {
    readonly word: string;
    readonly missing: string;
    readonly rename?: { readonly no: string; readonly yes: string };
    readonly remove?: { readonly no: string; readonly yes: string };
  };
  /** What a new entry has beside its name. */
  readonly fresh?: () => Partial<ListEntry>;
  readonly load: () => Promise<readonly ListEntry[]>;
  readonly save: (entry: Omit<ListEntry, 'id'>) => Promise<ApiReply | undefined>;
  readonly remove: (entry: ListEntry) => Promise<ApiReply | undefined>;
  /** What the answer to a removal must hold, by default a true `success` or `result`. */
  readonly isRemoved?: Expectation;
  /** Makes the cache that other screens read load again. */
  readonly markStale: () => Promise<void>;
}

const ARRAY_COLORS = [
  { color: '#36A000', color_text: '#EAF5E5' },
  { color: '#EAC94C', color_text: '#FCF8E5' },
  { color: '#FF8E64', color_text: '#FCF9ED' },
  { color: '#7956EC', color_text: '#F1EEFD' },
  { color: '#2FB9F8', color_text: '#EAF8FE' },
];

/** Reads past the cache, and renews it. A refusal is thrown. */
async function fetchList(service: ApiService, code: string): Promise<readonly ListEntry[]> {
  return rowsOf(await service.getStored<readonly ListEntry[]>(code, 0, undefined, true));
}

export function injectListKinds(): readonly ListKind[] {
  const eventCategoryService = inject(EventCategoryService);
  const eventLocationService = inject(EventLocationService);
  const paymentCategoryService = inject(PaymentCategoryService);
  const expensesCategoryService = inject(ExpensesCategoryService);

  const eventCategories = (key: string, title: string, is_class: boolean): ListKind => ({
    key,
    title,
    addLabel: 'Add category',
    noun: 'event category',
    removeVerb: 'delete',
    fresh: () => ({ is_class, ...ARRAY_COLORS[Math.floor(Math.random() * ARRAY_COLORS.length)] }),
    load: async () =>
      (await fetchList(eventCategoryService, EventCategory.CODE))
        .map((record) => new EventCategory(record))
        .filter((category) => !!category.is_class === is_class),
    save: eventCategoryService.setCategory,
    remove: eventCategoryService.deleteCategory,
    markStale: eventCategoryService.refreshStorage,
  });

  return [
    eventCategories('manage_session_categories', 'Manage Session Categories', false),
    eventCategories('manage_class_categories', 'Manage Class Categories', true),
    {
      key: 'manage_locations',
      title: 'Manage locations',
      addLabel: 'Add location',
      noun: 'event location',
      removeVerb: 'delete',
      prompts: {
        word: 'location',
        missing: 'Please enter location name',
        rename: { no: 'No', yes: 'Yes' },
        remove: { no: 'Cancel', yes: 'OK' },
      },
      load: () => fetchList(eventLocationService, EventLocation.CODE),
      save: eventLocationService.setLocation,
      remove: eventLocationService.deleteLocation,
      markStale: eventLocationService.refreshStorage,
    },
    {
      key: 'manage_payment_categories',
      title: 'Manage Payment Categories',
      addLabel: 'Add category',
      noun: 'payment category',
      removeVerb: 'remove',
      prompts: { word: 'payment', missing: 'Please enter payment' },
      load: () => fetchList(paymentCategoryService, PaymentCategory.CODE),
      save: paymentCategoryService.setPaymentCategory,
      remove: paymentCategoryService.deletePaymentCategory,
      markStale: paymentCategoryService.refreshStorage,
    },
    {
      key: 'manage_expenses_categories',
      title: 'Manage Expenses Categories',
      addLabel: 'Add category',
      noun: 'expenses category',
      removeVerb: 'remove',
      prompts: { word: 'expenses', missing: 'Please enter expenses' },
      load: async () => {
        await expensesCategoryService.refreshStorage();
        return expensesCategoryService.load();
      },
      save: expensesCategoryService.setExpensesCategory,
      remove: expensesCategoryService.deleteExpensesCategory,
      isRemoved: (answer) => (answer as { readonly result?: unknown }).result === true,
      markStale: expensesCategoryService.refreshStorage,
    },
  ];
}
