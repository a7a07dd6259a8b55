/*
 * Runs four tabs for one client: two write an e-mail or an SMS, two edit settings. One send
 * handler serves them all and chooses by the active tab, with the settings signal telling which
 * draft, if any, is to be saved. A change of tab also clears the error marks and lets outdated
 * settings expire. After a successful send or save the page goes back.
 */
import { Component, computed, effect, inject, linkedSignal, signal, untracked, viewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { ClientService } from '#core/data/client.service';
import { AlertService } from '#core/feedback/alert.service';
import { injectRun } from '#core/feedback/run';
import { ToastService } from '#core/feedback/toast.service';
import { plainText } from '#core/format/plain-text';
import { Message } from '#core/models/messaging/message';
import { injectDraft } from '#core/feedback/draft';
import { injectManagedClient } from '#core/data/managed-client';
import { RouteEnterPage } from '#core/page/route-enter-page';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { PlainPipe } from '#core/ui/display/name.pipe';
import { Field } from '#core/ui/form/field';
import { TextDirective } from '#core/ui/form/text.directive';
import { Card } from '#core/ui/layout/card';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { Loaded } from '#core/ui/lists/loaded';
import { SettingRows } from '#core/ui/settings/setting-rows';
import { FormAnswersService } from '#forms/data/form-answers.service';
import { CommunicationPreferencesGrid, preferencesForm } from '#forms/widgets/communication-preferences.widget';
import { UserService } from '#session/data/user.service';
import { ClientMessagesService } from '../data/client-messages.service';
import { isReachable } from '../data/recipients';
import { EMAIL_TAB, injectSending, SEND_TEXTS, SMS_TAB } from '../data/sending';
import { SmsBox } from '../widgets/sms-box.widget';
import { OnPull } from './on-pull.directive';
import { REMINDER_ROWS, reminderForm, reminderPayload } from './reminders';

const NOTIFICATION_SETTING_TAB = 'notification_setting_tab';
const COMMUNICATION_PREFERENCES_TAB = 'notification_communication_preferences_tab';

/**
 * An empty error text counts as no text, so the user gets the general sentence instead of a blank
 * message.
 */
const notSaved = (error: string) => error || 'An error occurred. Please try again later';

/** Writes to the managed client, and sets which reminders and messages this client gets. */
@Component({
  selector: 'app-clients-messaging',
  imports: [
    Card,
    CommunicationPreferencesGrid,
    Field,
    Frame,
    Loaded,
    OnPull,
    Pane,
    PlainPipe,
    SettingRows,
    SmsBox,
    Tabbed,
    TextDirective,
  ],
  templateUrl: './clients-messaging.page.html',
})
export class ClientsMessagingPage extends RouteEnterPage {
  private readonly alert = inject(AlertService);
  private readonly clientMessages = inject(ClientMessagesService);
  private readonly clientService = inject(ClientService);
  private readonly formAnswers = inject(FormAnswersService);
  private readonly state = inject(StateService);
  private readonly toast = inject(ToastService);
  private readonly userService = inject(UserService);
  private readonly managed = injectManagedClient();
  private readonly frame = viewChild.required(Frame);
  private readonly run = injectRun();

  /** Fixed for the life of the page, so that what was typed for one client never goes to another. */
  protected readonly client = this.managed.client();
  protected readonly name = this.managed.name();
  protected readonly sending = injectSending(false);
  protected readonly texts = SEND_TEXTS;
  protected readonly reminderRows = REMINDER_ROWS;
  protected readonly MESSAGING_TABS = [
    { key: EMAIL_TAB, title: 'Email' },
    { key: SMS_TAB, title: 'SMS text' },
    { key: NOTIFICATION_SETTING_TAB, title: 'Notifications' },
    { key: COMMUNICATION_PREFERENCES_TAB, title: 'Preferences' },
  ];
  protected readonly activeTab = signal(EMAIL_TAB);
  /**
   * Falls back to false on each change of tab, so a failed attempt on the e-mail tab does not mark
   * the SMS box that the user has not touched yet.
   */
  protected readonly isChecked = linkedSignal({ source: this.activeTab, computation: () => false });
  protected readonly emailBody = signal('');
  protected readonly smsBody = signal('');
  protected readonly isUnicodeEnabled = signal<boolean | undefined>(undefined);

  protected readonly reminders = injectDraft({
    slice: this.managed.slices().notifications,
    // Both requests run side by side and both are needed: the client's own hours and the texts
    // that describe the defaults. If either fails, Promise.all rejects and no form is built from
    // half the data.
    load: async () => {
      const { id } = this.client;
      const [own, defaults] = await Promise.all([
        this.clientMessages.getNotification(id),
        this.clientMessages.getNotificationSettingsText(id),
      ]);
      return reminderForm(dataOf(own), dataOf(defaults));
    },
  });
  protected readonly preferences = injectDraft({
    slice: this.managed.slices().preferences,
    load: async () => preferencesForm(dataOf(await this.formAnswers.getCommunicationPreferences(this.client.id))),
  });
  /** What the active tab edits, if it is one of the two that save. */
  protected readonly settings = computed(() => {
    if (this.activeTab() === NOTIFICATION_SETTING_TAB) return this.reminders;
    return this.activeTab() === COMMUNICATION_PREFERENCES_TAB ? this.preferences : undefined;
  });
  /**
   * Without a business name the user's first and last name stand in. The empty text counts as
   * missing too, because of the || operator.
   */
  protected readonly businessName = computed(() => {
    const { business_name, first, last } = this.state.globalState.user;
    return plainText(business_name || `${first} ${last}`);
  });

  protected readonly reloadBalance = () => this.sending.getMessaging(this.client.id, true);
  /**
   * An arrow function, since it is handed on as a bare callback. The frame is looked up at the
   * time of the call, because a required view child cannot be read before the view exists.
   */
  private readonly onBack = () => this.frame().goBack();

  constructor() {
    super();
    // The tab is read outside untracked and is therefore the sole trigger. Signals read inside
    // checkExpire, such as the chosen draft, must not rerun the effect, or expiring a slice could
    // set it off again.
    effect(() => {
      const tab = this.activeTab();
      untracked(() => this.checkExpire(tab));
    });
  }

  /**
   * Neither request is awaited, so entering the page does not wait for the server.
   */
  ngOnEnter(): void {
    void this.userService.getPersonal();
    void this.sending.readSettings();
  }

  protected onSend(): Promise<unknown> {
    // On the two writing tabs settings() is undefined and matches neither draft, so control falls
    // through to sendMessage.
    if (this.settings() === this.reminders) return this.onSaveReminder();
    if (this.settings() === this.preferences) return this.onSaveCommunicationPreferences();
    return this.sendMessage(this.activeTab() === SMS_TAB);
  }

  private checkExpire(tab: string): void {
    if (tab === SMS_TAB) void this.sending.getMessaging(this.client.id);
    const slice = this.settings()?.slice;
    // A slice that is not initialised or is still loading is left alone, so switching tabs during
    // a request does not expire what is about to arrive.
    if (slice?.isInit && !slice.isLoading && slice.isExpired()) slice.expire();
  }

  private async sendMessage(isSms: boolean): Promise<void> {
    const message = isSms ? this.smsBody() : this.emailBody();
    this.isChecked.set(true);
    // Without a mobile number there is no box to fill in, and the refusal below says why.
    const hasBox = !isSms || !!this.client.phone1;
    // A text of blanks alone stops here, with the box already marked by isChecked. The trim serves
    // the test only: what is sent keeps its spaces.
    if (hasBox && !message.trim()) return;
    if (
      hasBox &&
      !(await this.alert.confirm({ header: 'Heads up', message: 'Are you sure you want to send this message?' }))
    )
      return;
    // Comes after the confirmation, so a client without an e-mail address is refused only once the
    // user has agreed to send. For an SMS without a phone number the two steps above are skipped
    // and this refusal is the first thing shown.
    if (!isReachable(this.client, isSms)) {
      this.toast.danger(isSms ? "Client haven't mobile phone number" : "Client haven't email address");
      return;
    }
    const kind = isSms
      ? { mode: Message.SMS_TYPE, unicode_enabled: this.isUnicodeEnabled() }
      : { mode: Message.EMAIL_TYPE, subject: this.sending.emailSubject() };
    await this.run({
      once: ['message', this.client.id],
      send: () => this.clientMessages.sendMessage({ client_id: this.client.id, message, ...kind }),
      expect: 'success',
      // The success member can carry a text from the server, which is then shown as it is. Any
      // other value gives the standard text.
      done: ({ success }) => (typeof success === 'string' ? success : SEND_TEXTS.done),
      refused: SEND_TEXTS.refused,
      stale: this.sending.staleAfter(isSms),
      next: this.onBack,
    });
  }

  private onSaveReminder() {
    return this.reminders.save({
      // The payload needs the setting as it was loaded next to the edited form. Hours of 24
      // changed to "Never" are sent as '', whereas an empty text that was already there and was
      // not touched is left out.
      send: (form) =>
        this.clientMessages.saveNotification(this.client.id, reminderPayload(form, this.reminders.slice.setting)),
      expect: 'success',
      done: 'Client reminder settings have been saved successfully',
      refused: notSaved,
      next: this.onBack,
    });
  }

  private onSaveCommunicationPreferences() {
    return this.preferences.save({
      send: (flags) => this.formAnswers.saveCommunicationPreferences({ client_id: this.client.id, ...flags }),
      expect: 'success',
      done: 'Communication Preferences have been saved successfully',
      refused: notSaved,
      // The cached client list holds the marketing flags, by which the composer offers its recipients.
      stale: () => void this.clientService.refreshStorage(),
      next: this.onBack,
    });
  }
}

/**
 * The empty path makes the component the whole content of the route that loads this array lazily.
 */
export const ClientsMessagingPageModule: Routes = [{ path: '', component: ClientsMessagingPage }];
