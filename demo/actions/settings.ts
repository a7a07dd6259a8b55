import { DEFAULT_REMINDER_MINUTES } from '#core/models/settings/push-setting';
import { Setting } from '#core/models/settings/setting';
import { ByClient, ByTrainer, client, Refusal, Room, trainer } from '../engine/action';
import { flag, int } from '../rules/texts';

const NO_REMINDERS = { allow_push_notify: 0, time_before_event: DEFAULT_REMINDER_MINUTES } as const;

function getPushSetting({ db, session: { login_id } }: ByTrainer | ByClient) {
  const { allow_push_notify, time_before_event } = db.push_settings.find({ login_id }) ?? NO_REMINDERS;
  return { allow_push_notify, time_before_event };
}

function setPushSetting({ db, body, session: { login_id } }: ByTrainer | ByClient): void {
  const allow_push_notify = flag(body['allow_push_notify']);
  const minutes = int(body['time_before_event']);
  if (allow_push_notify && minutes <= 0) throw new Refusal('Time must be greater than 0');
  const setting = db.push_settings.find({ login_id }) ?? db.push_settings.add({ login_id, ...NO_REMINDERS });
  setting.allow_push_notify = allow_push_notify;
  if (allow_push_notify) setting.time_before_event = minutes;
}

export const settings: Room = {
  get: {
    [Setting.PUSH_SETTINGS_REQUEST]: trainer(getPushSetting),
    [Setting.CLIENT_PUSH_SETTINGS_REQUEST]: client(getPushSetting),
  },
  set: {
    [Setting.PUSH_SETTINGS_REQUEST]: trainer(setPushSetting),
    [Setting.CLIENT_PUSH_SETTINGS_REQUEST]: client(setPushSetting),
  },
};
