/*
 * Lets the signed-in user switch booking reminders on and set how many minutes ahead they arrive.
 * A draft loads the stored setting, the rows edit its record, and Save checks that record against
 * the rules before sending it. A hand-over from another page can preset the switch to on, and it
 * also decides where the back button and a successful save lead.
 */
import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { SettingService } from '#core/data/setting.service';
import { DEFAULT_REMINDER_MINUTES, PushSetting, readPushSetting } from '#core/models/settings/push-setting';
import { injectDraft } from '#core/feedback/draft';
import { injectHandOver } from '#core/page/hand-over';
import { NavParamsService } from '#core/page/nav-params.service';
import { dataOf } from '#core/state/loaded-state';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { injectMarks, Rule } from '#core/ui/form/rules';
import { Frame } from '#core/ui/layout/frame';
import { Loaded } from '#core/ui/lists/loaded';
import { rowsFor } from '#core/ui/settings/rows';
import { SettingRows } from '#core/ui/settings/setting-rows';

const { toggle, number, note } = rowsFor<PushSetting>();

const ROWS = [
  toggle('allow_push_notify', 'Enable push notification reminders', {
    whileOn: [
      number('time_before_event', 'Remind me this far in advance', { unit: 'mins' }),
      note(
        ({ time_before_event }) =>
          `Reminders will be sent to your device ${time_before_event ?? 0} minutes before your booking is due to begin`,
      ),
    ],
  }),
];

const RULES: readonly Rule<PushSetting>[] = [
  {
    field: 'time_before_event',
    // A cleared field counts as 0, so null and 0 are both refused and 1 passes.
    isBroken: ({ time_before_event }) => (time_before_event ?? 0) <= 0,
    message: 'Time must be greater than 0',
  },
];

/** Whether, and how long before a booking, the signed-in trainer or client is reminded of it. */
@Component({
  selector: 'app-setting-push-notification',
  imports: [Frame, Loaded, SettingRows],
  template: `
    <app-frame title="Push notifications" action="Save" [slice]="draft.slice" [back]="onBack" (confirm)="onSave()">
      <app-loaded [slice]="draft.slice" [load]="draft.load" [placeholders]="1">
        <ng-template><app-setting-rows [rows]="rows" [record]="draft.record()" [wrong]="marks.wrong()" /></ng-template>
      </app-loaded>
    </app-frame>
  `,
})
export class SettingPushNotificationPage {
  private readonly navParams = inject(NavParamsService);
  private readonly settingService = inject(SettingService);
  private readonly dashboard = inject(StorageService).isClientApp() ? '/tabs/dashboard' : '/tabs/dashboard/upcoming';
  /** The user comes from a prompt that offered reminders, and said yes. */
  private readonly isEnabled = !!injectHandOver('/setting-push-notifications')?.isEnabled;

  protected readonly rows = ROWS;
  protected readonly marks = injectMarks(RULES);
  /**
   * Field initialisers run from top to bottom, and preset reads isEnabled at once, so isEnabled
   * has to be declared above the draft.
   */
  protected readonly draft = injectDraft({
    slice: inject(StateService).profileState.pushNoti,
    load: async () => readPushSetting(dataOf(await this.settingService.getPushNotification())),
    preset: this.isEnabled ? { allow_push_notify: true } : {},
  });

  /**
   * Serves both as the frame's back action and as the step after saving. It is an arrow function
   * so that it keeps its this when passed on as a bare reference.
   */
  protected readonly onBack = () => this.navParams.backTo(this.isEnabled ? this.dashboard : '/setting-menu');

  protected async onSave(): Promise<void> {
    const setting = this.draft.record();
    if (!this.marks.check(setting)) return;
    // With reminders off, the record goes back to the default lead time. This happens after the
    // check and stays in the draft, because send leaves the minutes out in that case.
    if (!setting.allow_push_notify) setting.time_before_event = DEFAULT_REMINDER_MINUTES;
    await this.draft.save({
      send: (saved) => this.send(saved),
      expect: 'success',
      done: 'Push notifications settings has been saved successfully',
      next: this.onBack,
    });
  }

  private async send({ allow_push_notify, time_before_event }: PushSetting) {
    // Minutes travel only with reminders that are on: on with 30 sends both fields, off sends
    // allow_push_notify alone.
    const minutes = allow_push_notify ? { time_before_event } : {};
    const reply = await this.settingService.setPushNotification({ allow_push_notify, ...minutes });
    // The server may answer a save that changes nothing with an error.
    return reply?.data?.error && !this.draft.isChanged() ? { result: true as const } : reply;
  }
}

/**
 * Despite its name this is a route array with one empty path, and routes.ts picks it from the
 * import by this name.
 */
export const SettingPushNotificationPageModule: Routes = [{ path: '', component: SettingPushNotificationPage }];
