import { TestBed } from '@angular/core/testing';
import { serve } from '../../../testing/service';
import { NotificationSettings } from '../models/settings/notification-settings';
import { StateService } from '../state/state.service';
import { SettingService } from './setting.service';

it.each([
  [{ success: 1 }, 'never'],
  [{ error: 'No permission' }, undefined],
])('after the answer %j the store holds the saved notices: %s', async (answer, held) => {
  serve({ pt_settings: answer });
  const form = new NotificationSettings({ email_allow_radio: 'never' });
  await TestBed.inject(SettingService).saveNotificationSettings(form);
  expect(TestBed.inject(StateService).profileState.notifications.setting.email_allow_radio).toBe(held);
});
