import { listState } from '../list-state';

export class ClientServiceItemsState {
  active = listState();
  history = listState();
  activeTab: string | null = null;
}
