import { PaymentsQuery } from '#payments/data/payment.service';

export interface PaymentFilter {
  category_id: string;
  selectedClientIds: readonly string[];
  selectedTrainerIds: readonly string[];
  fromDate: string;
  toDate: string;
}

export const NO_FILTER: Readonly<PaymentFilter> = {
  category_id: '',
  selectedClientIds: [],
  selectedTrainerIds: [],
  fromDate: '',
  toDate: '',
};

/** The fields of the request; none without a saved filter. */
export function filterFields(filter: PaymentFilter | undefined): Omit<PaymentsQuery, 'offset' | 'limit'> {
  if (!filter) return {};
  const { category_id, selectedClientIds, selectedTrainerIds, fromDate, toDate } = filter;
  return {
    filter_from: fromDate ? `${fromDate} 00:00:01` : null,
    filter_to: toDate ? `${toDate} 23:59:59` : null,
    filter_client_ids: selectedClientIds.length ? selectedClientIds : undefined,
    filter_trainers_ids: selectedTrainerIds.length ? selectedTrainerIds : undefined,
    filter_categories_ids: category_id ? [category_id] : undefined,
  };
}
