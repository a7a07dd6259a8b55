import { inject } from '@angular/core';
import { isEmpty } from '#core/format/checks';
import { pick } from '#core/format/objects';
import { ProfileChoices } from '#core/models/account/user-profile';
import { NavParamsService } from '#core/page/nav-params.service';
import { Refused } from '#core/models/api-reply';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { Rule } from '#core/ui/form/rules';
import { Draft } from '#core/feedback/draft';
import { UserService } from '#session/data/user.service';
import { OwnUserService } from '#session/data/own-user.service';

const ORGANIZATION = [
  'business_name',
  'address',
  'city',
  'state',
  'zip',
  'currency',
  'phone',
  'timezone',
  'date_format',
  'measurement',
  'phone_code',
] as const;
const CLIENT_FIELDS = ['email', 'phone1', 'phone2', 'address', 'emergency_contact'] as const;
const FIELDS = [...ORGANIZATION, ...CLIENT_FIELDS, 'first', 'last', 'country_id'] as const;

export type ProfileForm = Record<(typeof FIELDS)[number], string>;

export const NAME_RULES = (['first', 'last'] as const).map((field): Rule<ProfileForm> => ({
  field,
  isBroken: (form) => isEmpty(form[field]),
  message: 'Please enter all password fields.',
}));

const NOT_SAVED = 'Unable to save settings';

/** The signed-in user's profile, which "Account" and "My Profile" both load and save whole. */
export function injectProfile() {
  const navParams = inject(NavParamsService);
  const ownUser = inject(OwnUserService);
  const state = inject(StateService);
  const userService = inject(UserService);
  const isClient = inject(StorageService).isClientApp();

  async function load(): Promise<{ form: ProfileForm; staticData: ProfileChoices }> {
    const profile = await userService.readPersonal();
    if (!profile.personal && !profile.organization) throw new Refused();
    const merged = Object.assign({} as ProfileForm, state.globalState.user, isClient ? {} : profile.organization);
    return { form: pick(merged, FIELDS), staticData: profile.static_data ?? {} };
  }

  const saveTrainerProfile = (form: ProfileForm) =>
    userService.updateUserAccountSettings({
      personal: pick(form, ['first', 'last', 'email']),
      organization: { ...pick(form, ORGANIZATION), country: form.country_id },
    });
  const saveClientProfile = (form: ProfileForm) => userService.updateClientAccountSettings(pick(form, CLIENT_FIELDS));

  const save = (draft: Draft<ProfileForm>) =>
    draft.save({
      send: isClient ? saveClientProfile : saveTrainerProfile,
      expect: 'success',
      done: 'Settings saved successfully!',
      refused: (error) => error.trim() || NOT_SAVED,
      lost: NOT_SAVED,
      then: async () => {
        await ownUser.saved(isClient ? pick(draft.record(), CLIENT_FIELDS) : pick(draft.record(), ['first', 'last']));
        if (!isClient) await userService.refreshUserLogined();
      },
      next: () => navParams.backTo('/setting-menu'),
    });

  return { isClient, load, save };
}
