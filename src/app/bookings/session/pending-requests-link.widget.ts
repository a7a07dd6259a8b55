import { Component, inject } from '@angular/core';
import { DialogService } from '#core/feedback/dialog.service';
import { ListRow } from '#core/ui/display/list-row';
import { keepFresh } from '#core/page/keep-fresh';
import { ReloadFailed } from '#core/ui/lists/reload-failed';
import { BookingPendingRequestComponent, injectPendingRequests } from './pending-requests.dialog';

/** Counts the client's pending session requests, when there are any, and opens them. */
@Component({
  selector: 'app-pending-requests-link',
  imports: [ListRow, ReloadFailed],
  template: `
    @if (requests.list.isFailed) {
      <app-reload-failed [text]="'Pending requests: ' + requests.list.failure" (again)="reload()" />
    }
    @if (requests.list.items.length; as count) {
      <app-list-row
        isCard
        isButton
        endIcon="open-outline"
        [title]="count + ' pending session ' + (count > 1 ? 'requests' : 'request')"
        (open)="openPendingRequestModal()"
      />
    }
  `,
})
export class PendingRequestsLink {
  private readonly dialogs = inject(DialogService);
  protected readonly requests = injectPendingRequests();
  protected readonly openPendingRequestModal = () => this.dialogs.open(BookingPendingRequestComponent);
  protected readonly reload = () => this.requests.list.load(this.requests.load);

  constructor() {
    keepFresh(
      () => this.requests.list,
      this.reload,
      () => false,
    );
  }
}
