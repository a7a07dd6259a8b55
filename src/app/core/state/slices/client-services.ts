import { listState } from '../list-state';

export class ClientServiceItemsState<T> {
  // An event uses credits, or gives them back.
  active = listState<T>({ pageSize: 0, follows: ['holdings', 'events'] });
  history = listState<T>({ pageSize: 0, follows: ['holdings', 'events'] });
  activeTab: string | null = null;
}
