import { inject } from '@angular/core';
import { StorageKeys } from '#core/storage/storage-keys';
import { StorageService } from '#core/storage/storage.service';
import { PaypalOrderData } from './paypal-order';

const ONE_DAY = 24 * 60 * 60 * 1000;

interface OpenOrder {
  readonly orderId: string;
  readonly userId: string;
  readonly subjects: readonly string[];
  readonly time: number;
}

/** What an order pays for, whatever the discount, and whether a class is paid alone or with others. */
function subjectsOf(data: PaypalOrderData): readonly string[] {
  switch (data.type) {
    case 'class':
      return [`class ${data.book_class_id}`];
    case 'mutilclass':
      return data.booked_classes_ids.split(',').map((id) => `class ${id}`);
    case 'session': {
      const { trainer_id, date, time } = data.book_session_data.session_data;
      return [`session ${trainer_id} ${date} ${time}`];
    }
    case 'package':
      return [`package ${data.package_id}`];
    case 'product':
      return [`product ${data.product_id}`];
    case 'paynow':
      return [`paynow ${Number(data.amount)}`];
  }
}

/**
 * The PayPal orders of the last day that were neither confirmed nor cancelled. They are kept on the device, because the
 * app may be closed while the client is at PayPal.
 */
export function injectOpenOrders() {
  const storage = inject(StorageService);
  const key = StorageKeys.PAYPAL_OPEN_ORDERS_KEY;
  const all = () =>
    (storage.getNativeStorage<OpenOrder[]>(key) ?? []).filter(({ time }) => time > Date.now() - ONE_DAY);

  return {
    add(orderId: string, data: PaypalOrderData): void {
      const order: OpenOrder = { orderId, userId: storage.getUser().id, subjects: subjectsOf(data), time: Date.now() };
      storage.setNativeStorage(key, [...all(), order]);
    },

    remove(id: string): void {
      storage.setNativeStorage(
        key,
        all().filter(({ orderId }) => orderId !== id),
      );
    },

    /** The id of the latest one that pays for any of the same. */
    find(data: PaypalOrderData): string | undefined {
      const wanted = subjectsOf(data);
      return all().findLast(
        ({ userId, subjects }) => userId === storage.getUser().id && subjects.some((one) => wanted.includes(one)),
      )?.orderId;
    },
  };
}
