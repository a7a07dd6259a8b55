import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Message, MessageRequestStatus } from '#core/models/messaging/message';
import { AvatarRandomComponent } from '#core/ui/display/avatar';
import { Badge, Tone } from '#core/ui/display/badge';
import { Hint } from '#core/ui/display/hint.directive';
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
  imports: [AvatarRandomComponent, Badge, Hint, IonIcon, PlainPipe],
  template: `
    @let row = message();
    <button type="button" class="main" (click)="getOne.emit(row)">
      <app-avatar-random-component
        [src]="photo()"
        [first]="row.client_first"
        [last]="row.client_last"
        [color]="row.client_color"
        [isClient]="true"
      />
      <span class="texts">
        <span class="name" [class.unread]="isUnread()">
          <span class="one-line">{{ row.fullname | plain }}</span>
          @if (isUnread()) {
            <span class="dot" role="img" aria-label="Unread"></span>
          }
        </span>
        <span class="one-line text-soft text-small">{{ preview() }}</span>
      </span>
    </button>
    <div class="side">
      <span class="when text-soft text-small">
        @if (status(); as status) {
          <button type="button" class="icon-button" [attr.aria-label]="status.hint" [appHint]="status.hint">
            <ion-icon [name]="status.icon" aria-hidden="true" />
          </button>
        }
        {{ time() }}</span
      >
      @if (row.sending_status) {
        <button type="button" appHint="Message has been received and is ready to be delivered.">
          <app-badge
            >{{ row.sending_status | plain }} <ion-icon name="information-circle-outline" aria-hidden="true"
          /></app-badge>
        </button>
      }
      <app-badge [tone]="tone()">{{ row.label }}</app-badge>
    </div>
  `,
  styles: `
    :host,
    .main,
    .name,
    .when {
      display: flex;
      align-items: center;
      min-width: 0;
    }
    :host {
      padding-right: var(--space-4);
    }
    :host(:not(:last-child)) {
      border-bottom: 1px solid var(--line);
    }
    button:not(.icon-button) {
      padding: 0;
      font: inherit;
      color: inherit;
      text-align: start;
      background: none;
    }
    button.main {
      flex: 1;
      gap: var(--space-3);
      align-self: stretch;
      padding: var(--space-3) var(--space-2) var(--space-3) var(--space-4);
    }
    .texts {
      display: grid;
      gap: 2px;
      min-width: 0;
    }
    .unread {
      font-weight: 700;
    }
    .dot {
      flex: none;
      width: 8px;
      height: 8px;
      margin-left: var(--space-2);
      background: var(--ion-color-primary);
      border-radius: 50%;
    }
    .side {
      display: grid;
      flex: none;
      gap: var(--space-1);
      justify-items: end;
      padding: var(--space-2) 0;
    }
    /* Keeps its touch target without making the row taller. */
    .icon-button {
      position: relative;
      margin: -12px -4px;
    }
    app-badge {
      text-transform: capitalize;
    }
    app-badge ion-icon {
      vertical-align: middle;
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
