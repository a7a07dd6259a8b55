import { Component, computed, inject, input, OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { Deed, DoubtsService } from '#core/feedback/doubts.service';
import { injectRun } from '#core/feedback/run';
import { fullName } from '#core/format/words';
import { Message, MessageRequestStatus } from '#core/models/messaging/message';
import { withFlags } from '#core/models/record';
import { toPhotoUrl } from '#core/models/value-parsers';
import { openOutside } from '#core/native/open-outside';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Fact, Facts } from '#core/ui/display/facts';
import { ListRow } from '#core/ui/display/list-row';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { RichHtml } from '#core/ui/display/rich-html.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { MessageDetails, MessageService } from '../data/message.service';
import { NewMessageComponent } from '../widgets/new-message.dialog';
import { allowsReply, approvedRequestOf, ApprovedSessionRequest, dateText, requestDateText } from './message-rules';
import { MessageReplyToTrainerComponent } from './reply-to-trainer.dialog';

const OUTCOMES: Readonly<Record<string, { text: string; look: string }>> = {
  [MessageRequestStatus.APPROVED]: { text: 'Request was approved.', look: 'notify-success' },
  [MessageRequestStatus.DECLINED]: { text: 'Request was declined.', look: 'notify-danger' },
  [MessageRequestStatus.OTHER_TIME_SUGGESTED]: { text: 'Other time suggested.', look: '' },
};

const isApproved = ({ request_status }: MessageDetails) => String(request_status) === MessageRequestStatus.APPROVED;

interface DetailsResult {
  readonly isUpdate: boolean;
  readonly isNewMessage?: boolean;
  readonly sessionApproved?: ApprovedSessionRequest;
}

/** One message in full, to answer or to remove. */
@Component({
  selector: 'app-message-details',
  imports: [Card, Facts, Frame, IonButton, IonIcon, ListRow, PlainPipe, RichHtml],
  templateUrl: './message-details.dialog.html',
  styles: `
    h2 {
      margin: 0;
      font-size: var(--text-l);
      font-weight: 700;
      overflow-wrap: anywhere;
    }
    .body {
      overflow-wrap: anywhere;
    }
    .avatar {
      flex: none;
      width: 40px;
      height: 40px;
      overflow: hidden;
      border-radius: 50%;
    }
    .attachment {
      min-height: var(--touch);
      padding: 0;
      font: inherit;
      color: var(--ion-color-primary);
      text-decoration: underline;
      background: none;
    }
    /* A link inside the server's markup would open a second time. */
    .attachment span {
      pointer-events: none;
    }
    img {
      display: block;
      max-width: 100%;
      max-height: 50vh;
    }
  `,
})
export class MessageDetailsComponent implements OnInit {
  readonly message = input.required<Message>();
  readonly details = input.required({ transform: (details: MessageDetails) => withFlags(details) });
  readonly photo = input<string | null>();
  readonly dialog = inject<DialogRef<DetailsResult>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly doubts = inject(DoubtsService);
  private readonly messageService = inject(MessageService);
  private readonly isClient = inject(StorageService).isClientApp();
  private readonly mailbox = inject(StateService).messagingState;
  private readonly run = injectRun();

  protected readonly name = computed(() =>
    fullName({ first: this.details().client_first, last: this.details().client_last }),
  );
  protected readonly dateStr = computed(() => dateText(this.message()));
  protected readonly allowReply = computed(() => allowsReply(this.details(), this.isClient));
  protected readonly outcome = computed(() => OUTCOMES[this.details().request_status ?? '']);
  protected readonly sender = computed(() => {
    const { client_first, client_last, client_color } = this.message();
    return { photo: this.photo(), first: client_first, last: client_last, color: client_color };
  });
  protected readonly requestFacts = computed((): Fact[] => {
    const details = this.details();
    return [
      {
        label: 'Trainer',
        value: fullName({ first: details.request_trainer_first, last: details.request_trainer_last }),
      },
      { label: 'Request date', value: requestDateText(details) },
      { label: 'Duration', value: !!details.request_duration && `${details.request_duration} minutes` },
      { label: 'Service', value: !!details.session_template_id && details.session_template_name },
    ];
  });

  /** To learn whether the request was approved. */
  private readonly question = computed((): Deed => ['request approval', this.details().request_id]);

  protected readonly onBack = () => this.dialog.close(this.dialog.kept ?? { isUpdate: !this.message().is_read });

  ngOnInit(): void {
    if (!this.doubts.find(this.question())) return;
    this.doubts.settle(this.question());
    // Nothing has told so until now, and the session is still to be booked.
    if (isApproved(this.details()))
      this.dialog.kept = { isUpdate: true, sessionApproved: approvedRequestOf(this.details()) };
  }

  protected readonly onDelete = () =>
    this.run({
      removes: true,
      ask: {
        header: 'Confirm removal',
        message: 'Are you sure you want to permanently remove this message?',
      },
      send: () => this.remove(this.message()),
      expect: 'success',
      done: 'Message has been removed successfully',
      refused: DEFAULT_ERROR_MESSAGE,
      stale: [this.mailbox.inbox, this.mailbox.sent],
      next: () => this.dialog.close({ isUpdate: true }),
    });

  protected openAttachment(): void {
    const address = toPhotoUrl(this.details().attach_file_path);
    if (/^https?:/i.test(address)) void openOutside(address);
  }

  protected async onReply(): Promise<void> {
    // In doubt from the start: the app may be closed before the answer comes.
    const outcome = await this.doubts.during(this.question(), () => this.reply(), Boolean);
    if (!outcome?.isSent) return;
    const sessionApproved = outcome.isApproved ? approvedRequestOf(this.details()) : undefined;
    this.dialog.close({ isUpdate: true, isNewMessage: true, sessionApproved });
  }

  /** What became of the reply; nothing while that is unknown. */
  private async reply(): Promise<{ isSent: boolean; isApproved?: boolean } | undefined> {
    const details = this.details();
    const inputs = { message: this.message(), isRequest: !!details.request_id };
    const sent = this.isClient
      ? await this.dialogs.open(MessageReplyToTrainerComponent, inputs)
      : await this.dialogs.open(NewMessageComponent, {
          ...inputs,
          selectedClient: { id: details.client_id, name: this.name() },
        });
    if (sent) return { isSent: true, isApproved: sent.is_session_request_approved };
    if (this.isClient || !details.request_id) return { isSent: false };
    // A composer that was left may have sent the approval, and only its answer was lost.
    const current = await this.run.load(() => this.messageService.getOneMessage(this.message()));
    return current && { isSent: isApproved(current), isApproved: isApproved(current) };
  }

  private remove({ source_table, message_id }: Message) {
    const { deleteClientEmail, deleteClientsMessage, deletePtEmail, deletePtsMessage } = this.messageService;
    if (source_table === Message.EMAIL_TYPE) return (this.isClient ? deleteClientEmail : deletePtEmail)(message_id);
    return (this.isClient ? deleteClientsMessage : deletePtsMessage)(message_id);
  }
}
