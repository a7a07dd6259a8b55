import { listState } from '../list-state';

export class ClientServiceItemsState<T> {
  active = listState<T>({ pageSize: 0 });
  history = listState<T>({ pageSize: 0 });
  activeTab: string | null = null;
}
