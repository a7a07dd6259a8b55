import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Message, MessageRequestStatus } from '#core/models/messaging/message';
import { Badge, Tone } from '#core/ui/display/badge';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { previewText, timeText } from './message-rules';

const STATUS_ICONS: Readonly<Record<string, { icon: string; hint: string }>> = {
  [MessageRequestStatus.APPROVED]: { icon: 'thumbs-up-outline', hint: 'Request was approved' },
  [MessageRequestStatus.DECLINED]: { icon: 'thumbs-down-outline', hint: 'Request was declined' },
  [MessageRequestStatus.APPROVED_BY_CLIENT]: { icon: 'time-outline', hint: 'Request was approved by the client' },
  [MessageRequestStatus.OTHER_TIME_SUGGESTED]: { icon: 'time-outline', hint: 'Other time suggested' },
  [MessageRequestStatus.SUGGESTED_BY_CLIENT]: {
    icon: 'person-circle-outline',
    hint: 'Other times suggested by the client',
  },
};

@Component({
  selector: 'app-message-item',
  imports: [Badge, Hint, IonIcon, ListRow, PlainPipe],
  template: `
    @let row = message();
    <app-list-row
      isButton
      endIcon=""
      [person]="{ photo: photo(), first: row.client_first, last: row.client_last, color: row.client_color }"
      [title]="row.fullname | plain"
      [isUnread]="isUnread()"
      (open)="getOne.emit(row)"
    >
      <span class="preview text-soft text-small">{{ preview() }}</span>
      <span side class="text-soft text-small">
        @if (status(); as status) {
          <span class="status" role="img" [attr.aria-label]="status.hint" [appHint]="status.hint">
            <ion-icon [name]="status.icon" aria-hidden="true" />
          </span>
        }
        {{ time() }}
      </span>
      @if (row.sending_status) {
        <app-badge class="text-capitalize" appHint="Message has been received and is ready to be delivered.">
          {{ row.sending_status | plain }} <ion-icon name="information-circle-outline" aria-hidden="true" />
        </app-badge>
      }
      <app-badge class="text-capitalize" [tone]="tone()">{{ row.label }}</app-badge>
    </app-list-row>
  `,
  styles: `
    .preview {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }

    app-badge {
      white-space: nowrap;
    }

    ion-icon {
      font-size: 1.3em;
      vertical-align: middle;
    }

    /* A touch target that takes no room. */
    .status {
      position: relative;
      display: inline-block;
      margin: -13px;
      margin-inline-end: -10px;
      padding: 13px;
    }
  `,
})
export class MessageItemComponent {
  readonly message = input.required<Message>();
  readonly photo = input<string | null>();
  readonly hideDot = input(false);
  readonly getOne = output<Message>();

  protected readonly isUnread = computed(() => !this.hideDot() && !this.message().is_read);
  protected readonly preview = computed(() => previewText(this.message()));
  protected readonly time = computed(() => timeText(this.message()));
  protected readonly status = computed(() => {
    const { is_session_request, request_status = '' } = this.message();
    return is_session_request ? STATUS_ICONS[request_status] : undefined;
  });
  protected readonly tone = computed((): Tone => {
    const { is_session_request, is_sms, is_email } = this.message();
    if (is_session_request) return 'warning';
    return is_sms ? 'success' : is_email ? 'info' : 'brand';
  });
}
