/*
 * Composes an e-mail or an SMS and sends it to the recipients of the active tab. Each channel
 * keeps its own text and its own list of ids, and the selection dialog replaces one list at a
 * time. On Send the input is checked, then passed to the matching service call, and the dialog
 * closes with a result after success. With a fixed client and a message the e-mail becomes a reply
 * that also carries the answer to a session request.
 */
import { Component, computed, inject, input, linkedSignal, OnInit, signal, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { DialogRef, DialogService } from '#core/feedback/dialog.service';
import { injectMayLeave } from '#core/feedback/may-leave';
import { injectRun } from '#core/feedback/run';
import { Client } from '#core/models/clients/client';
import { Message, MessageReplyRequest } from '#core/models/messaging/message';
import { StorageService } from '#core/storage/storage.service';
import { Hint } from '#core/ui/display/hint.directive';
import { ListRow } from '#core/ui/display/list-row';
import { TapRow } from '#core/ui/form/tap-row';
import { Frame } from '#core/ui/layout/frame';
import { injectReveal } from '#core/ui/layout/reveal';
import { TabStrip } from '#core/ui/layout/tab-strip';
import { MessageService } from '../data/message.service';
import { isReachable, Recipients } from '../data/recipients';
import { EMAIL_TAB, injectSending, MESSAGE_SENT, MessageSent, SEND_TEXTS, SMS_TAB } from '../data/sending';
import { answerPayload, newSessionAnswer } from '../data/session-answer';
import { MessagingClientsSelectionComponent } from './clients-selection.dialog';
import { EmailForm, isEmailComplete } from './email-form.widget';
import { PlaceholdersActionModalComponent } from './placeholders.dialog';
import { SmsBox } from './sms-box.widget';

/** The trainer's composer: an e-mail or an SMS to many clients, or the reply to one. */
@Component({
  selector: 'app-new-message',
  imports: [EmailForm, Frame, Hint, IonIcon, ListRow, SmsBox, TabStrip, TapRow],
  templateUrl: './new-message.dialog.html',
  styles: `
    .recipients {
      display: flex;
      align-items: center;
    }
    app-tap-row {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class NewMessageComponent implements OnInit {
  readonly clients = input<readonly Client[]>([]);
  readonly selectedClientsArray = input<Recipients>();
  /** The fixed recipient of a reply to `message`. */
  readonly selectedClient = input<{ readonly id: string; readonly name: string }>();
  readonly message = input<Message>();
  readonly isRequest = input(false);
  readonly dialog = inject<DialogRef<MessageSent>>(DialogRef);

  private readonly dialogs = inject(DialogService);
  private readonly messageService = inject(MessageService);
  private readonly storage = inject(StorageService);
  private readonly frame = viewChild.required(Frame);
  private readonly reveal = injectReveal();
  private readonly run = injectRun();
  protected readonly sending = injectSending(true);
  protected readonly texts = SEND_TEXTS;

  /**
   * A session request can be answered by e-mail only, since the SMS call has no place for the
   * answer.
   */
  protected readonly MESSAGE_TABS = computed(() => [
    { key: EMAIL_TAB, title: 'Send email' },
    { key: SMS_TAB, title: 'Send SMS text', disabled: this.isRequest() },
  ]);
  protected readonly activeTab = signal(EMAIL_TAB);
  protected readonly isSms = computed(() => this.activeTab() === SMS_TAB);
  /**
   * Starts again at false on the other tab, whose fields have not been tried yet.
   */
  protected readonly isChecked = linkedSignal({ source: this.activeTab, computation: () => false });
  protected readonly emailBody = signal('');
  protected readonly smsBody = signal('');
  protected readonly isUnicodeEnabled = signal<boolean | undefined>(undefined);
  protected readonly answer = newSessionAnswer();

  /**
   * Lists handed in win over the fixed client, who otherwise stands in both lists. With neither,
   * both are empty. The signal stays writable for the selection dialog, and new inputs reset it.
   */
  private readonly recipients = linkedSignal<Recipients>(() => {
    const fixed = this.selectedClient();
    const ids = fixed ? [fixed.id] : [];
    return this.selectedClientsArray() ?? { sendEmailClientIds: ids, sendSMSClientIds: ids };
  });
  private readonly recipientsKey = computed(() => (this.isSms() ? 'sendSMSClientIds' : 'sendEmailClientIds'));
  protected readonly recipientIds = computed(() => this.recipients()[this.recipientsKey()]);
  /**
   * On the e-mail tab the fixed client is shown by name, on the SMS tab by count, as "1 selected".
   * With nobody chosen the text is empty.
   */
  protected readonly recipientsText = computed(() => {
    const { length } = this.recipientIds();
    return (!this.isSms() && this.selectedClient()?.name) || (length ? `${length} selected` : '');
  });

  protected readonly onOpenPlaceholderActions = () =>
    this.dialogs.open(PlaceholdersActionModalComponent, {}, { shape: 'popup' });

  constructor() {
    injectMayLeave(() => !!(this.sending.typedSubject() || this.emailBody() || this.smsBody()));
  }

  ngOnInit(): void {
    // The balance belongs to the business, so the server accepts the trainer's own id as the client id.
    const { id } = this.storage.getUser();
    // Done here and not in the constructor, where a required view child cannot be read yet.
    this.frame().refresh.set(() => this.sending.getMessaging(id, true));
    void this.sending.getMessaging(id);
    void this.sending.readSettings();
  }

  protected async openClientSelection(): Promise<void> {
    // Tab and key are read once, before the wait, so the result lands in the list the dialog was
    // opened for.
    const [selectedForSms, key] = [this.isSms(), this.recipientsKey()];
    const choice = await this.dialogs.open(MessagingClientsSelectionComponent, {
      clients: this.clients().filter((client) => isReachable(client, selectedForSms)),
      selectedIds: this.recipientIds(),
      selectedForSms,
    });
    // Only the list of this channel is replaced: ids ticked for an SMS leave the e-mail recipients
    // as they were. Without a result both stay.
    if (choice) this.recipients.update((before) => ({ ...before, [key]: choice.selectedOptions }));
  }

  protected async onSend(): Promise<void> {
    // Held in a constant, so the check, the call and the stale data all follow the same channel
    // even if the tab changes while the request runs.
    const isSms = this.isSms();
    // An SMS needs some text that is not blank. An e-mail needs a subject, a body and a complete
    // answer.
    const isWritten = isSms
      ? this.smsBody().trim()
      : isEmailComplete(this.sending.emailSubject(), this.emailBody(), this.answer);
    // Must come before reveal, which looks for marks that depend on this flag.
    this.isChecked.set(true);
    if (!isWritten || !this.recipientIds().length) return this.reveal('.has-error');

    // Worked out before sending, because the answer is a live record that the form can still
    // change.
    const isApproved = this.isRequest() && this.answer.request === MessageReplyRequest.APPROVED;
    await this.run({
      once: ['message', this.recipientIds()],
      send: () =>
        isSms
          ? this.messageService.sendSMS({ message: this.smsBody(), client_id: this.recipientIds() })
          : this.sendEmail(),
      expect: 'success',
      done: SEND_TEXTS.done,
      refused: (error) => error || SEND_TEXTS.refused,
      stale: this.sending.staleAfter(isSms),
      // The approval flag is present only when true: spreading false adds no member, so the caller
      // otherwise gets the plain result.
      next: () => this.dialog.close({ ...MESSAGE_SENT, ...(isApproved && { is_session_request_approved: true }) }),
    });
  }

  private sendEmail() {
    const [client, message] = [this.selectedClient(), this.message()];
    // The order of members matters. For a reply the last spread overwrites clients, so ['7']
    // becomes '7', and adds the id of the answered message. If the client or the message is
    // missing, the spread adds nothing and the mail goes to all chosen ids.
    return this.messageService.sendEmail({
      mode: 'pts',
      text: this.emailBody(),
      subject: this.sending.emailSubject(),
      clients: this.recipientIds(),
      ...(client &&
        message && { clients: client.id, message_answer_id: message.message_id, ...answerPayload(this.answer) }),
    });
  }
}
