import { inject } from '@angular/core';
import { DEFAULT_ERROR_MESSAGE } from '#core/base/app-constants';
import { PersonalInfo } from '#core/models/clients/personal-info';
import { injectDraft } from '#core/feedback/draft';
import { NavParamsService } from '#core/page/nav-params.service';
import { Refused } from '#core/models/api-reply';
import { UserService } from '#session/data/user.service';

/** The record that "Personal Info" and "My Profile" both load and save whole. */
export function injectPersonalInfo() {
  const navParams = inject(NavParamsService);
  const userService = inject(UserService);

  const draft = injectDraft({
    load: async () => {
      const info = await userService.getMyPersonalInfo().catch((error: unknown) => {
        throw error instanceof Refused ? new Refused(DEFAULT_ERROR_MESSAGE) : error;
      });
      return info ?? new PersonalInfo();
    },
  });

  const save = ({
    bodyOf = (info) => info,
    then,
  }: { bodyOf?: (info: PersonalInfo) => object; then?: () => Promise<void> } = {}) =>
    draft.save({
      send: (info) => userService.updateMyPersonalInfo(bodyOf(info)),
      expect: 'success',
      done: 'Personal info saved',
      refused: DEFAULT_ERROR_MESSAGE,
      then,
      next: () => navParams.backTo('/setting-menu'),
    });

  return { draft, save };
}
