import type { UserProfile } from '../../models/account/user-profile';
import { SharedDocument } from '../../models/clients/shared-document';
import type { GatewayRecord } from '../../models/payments/gateway-records';
import type { InvoiceSettings } from '../../models/payments/invoice-settings';
import { NotificationSettings } from '../../models/settings/notification-settings';
import { PushSetting } from '../../models/settings/push-setting';
import { StorageKeys } from '../../base/storage-keys';
import { itemState } from '../item-state';
import { listState } from '../list-state';

export class ProfileState {
  personal = itemState<UserProfile>();
  pushNoti = itemState<PushSetting>();
  notifications = itemState<NotificationSettings>();
  paymentMethods = itemState<GatewayRecord>({ timeRefresh: 0, follows: ['method'] });
  invoices = itemState<InvoiceSettings>({ timeRefresh: StorageKeys.TIME_REFRESH_1MINS });
  sharedDoc = listState<SharedDocument>({ pageSize: 0 });
}
