import { Component, computed, inject, signal } from '@angular/core';
import { Routes } from '@angular/router';
import { SettingService } from '#core/data/setting.service';
import { TrainerService } from '#core/data/trainer.service';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { DialogService } from '#core/feedback/dialog.service';
import { Trainer } from '#core/models/account/trainer';
import { NotificationSettings } from '#core/models/settings/notification-settings';
import { injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { injectMarks } from '#core/ui/form/rules';
import { Frame } from '#core/ui/layout/frame';
import { Pane, Tabbed } from '#core/ui/layout/tabs';
import { Loaded } from '#core/ui/lists/loaded';
import { TrainerSelectionComponent } from '#core/ui/pickers/trainer-selection';
import { SettingRows } from '#core/ui/settings/setting-rows';
import { saveAll } from '../data/save-all';
import { EmailContext, emailRows } from './email-rows';
import { getSettingFormat, isWindowInvalid, smsServicePayload, WINDOW_MESSAGE } from './notification-record';
import { SMS_ROWS } from './sms-rows';

const EMAIL_REMINDERS = 'EMAIL_REMINDERS';
const SMS_TEXT_REMINDERS = 'SMS_TEXT_REMINDERS';

/** Which e-mails and SMS texts the business sends by itself, when, and to whom. */
@Component({
  selector: 'app-setting-notifications',
  imports: [Frame, Loaded, Pane, SettingRows, Tabbed],
  template: `
    <app-frame
      title="Notifications"
      action="Save"
      home="/setting-menu"
      [isScrolled]="false"
      [slice]="draft.slice"
      (confirm)="onSaveSetting()"
    >
      <app-tabbed [tabs]="tabs()" [(active)]="activeTab">
        @for (tab of tabs(); track tab.key) {
          <ng-template [appPane]="tab.key">
            <app-loaded [slice]="draft.slice" [load]="draft.load">
              <ng-template
                ><app-setting-rows [rows]="tab.rows" [record]="draft.record()" [wrong]="marks.wrong()"
              /></ng-template>
            </app-loaded>
          </ng-template>
        }
      </app-tabbed>
    </app-frame>
  `,
})
export class SettingNotificationsPage {
  private readonly dialogs = inject(DialogService);
  private readonly navParams = inject(NavParamsService);
  private readonly settingService = inject(SettingService);
  private readonly state = inject(StateService);
  private readonly trainerService = inject(TrainerService);
  private readonly trainers = signal<readonly Trainer[]>([]);

  protected readonly activeTab = signal(EMAIL_REMINDERS);
  protected readonly draft = injectDraft({ load: () => this.getNotifications() });
  protected readonly marks = injectMarks<NotificationSettings>([
    { field: 'sms_time_restrict_to', isBroken: isWindowInvalid, message: WINDOW_MESSAGE },
  ]);

  protected readonly tabs = computed(() => {
    const gateway = this.state.globalState.user.payment_gateway;
    const rows = emailRows({ gateway, trainers: this.trainers(), openTrainerSelection: this.openTrainerSelection });
    return [
      { key: EMAIL_REMINDERS, title: 'Email reminders', rows },
      { key: SMS_TEXT_REMINDERS, title: 'SMS text reminders', rows: SMS_ROWS },
    ];
  });

  protected onSaveSetting(): void {
    if (!this.marks.check(this.draft.record)) return;
    void this.draft.save({
      send: (form) => this.send(form),
      expect: 'success',
      done: 'Changes saved successfully',
      refused: DEFAULT_ERROR_MESSAGE,
      lost: DEFAULT_ERROR_MESSAGE,
      next: () => this.navParams.backTo('/setting-menu'),
    });
  }

  private send(form: NotificationSettings) {
    const requests = [this.settingService.saveNotificationSettings(form)];
    const sms = smsServicePayload(form);
    // They may have been edited before the user went back to the e-mail tab.
    const isSmsChanged = JSON.stringify(sms) !== JSON.stringify(smsServicePayload(this.draft.slice.setting));
    if (isSmsChanged || this.activeTab() === SMS_TEXT_REMINDERS)
      requests.push(this.settingService.saveServiceNotificationSettings(sms));
    return saveAll(requests.map((request) => [request, 'success']));
  }

  private async getNotifications(): Promise<NotificationSettings> {
    const { user } = this.state.globalState;
    const [reply, trainers] = await Promise.all([
      this.settingService.getNotificationSettings(),
      this.trainerService.getAll().catch(this.trainers),
    ]);
    this.trainers.set(trainers);
    // A staff member's record may not name the owner.
    const ownerId = user.account_owner_trainer_id || this.trainerService.getOwnerTrainerId(trainers);
    return getSettingFormat({ ...dataOf(reply) }, ownerId);
  }

  private readonly openTrainerSelection: EmailContext['openTrainerSelection'] = async (trainers, field) => {
    const inputs = { trainers, selectedIds: this.draft.record()[field], isShowSelectAll: true };
    const result = await this.dialogs.open(TrainerSelectionComponent, inputs);
    if (result?.isChanges) this.draft.record()[field] = result.selectedIds;
  };
}

export const SettingNotificationPageModule: Routes = [{ path: '', component: SettingNotificationsPage }];
