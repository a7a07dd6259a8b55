import { computed, inject, Signal } from '@angular/core';
import { PersonalInfo } from '#core/models/clients/personal-info';
import { keepFresh } from '#core/page/keep-fresh';
import { toBoolean } from '#core/models/value-parsers';
import { itemState, ItemState } from '#core/state/item-state';
import { UserService } from '#session/data/user.service';

interface MayEdit {
  readonly mayEdit: Signal<boolean>;
  /** The personal record, which may fail to load. */
  readonly personal: ItemState<PersonalInfo | undefined>;
  readonly read: () => Promise<void>;
}

/** A trainer may always edit; a client may unless the personal record forbids it. */
export function injectMayEdit(isClientApp: boolean): MayEdit {
  const userService = inject(UserService);
  const personal = itemState<PersonalInfo | undefined>();
  const read = () => personal.load(() => userService.getMyPersonalInfo());
  if (isClientApp) {
    keepFresh(
      () => personal,
      read,
      () => false,
    );
  }

  const isRestricted = () => toBoolean(personal.setting?.restrict_edition?.restrict_edit_pay_method);
  return { mayEdit: computed(() => !isClientApp || (personal.isInit && !isRestricted())), personal, read };
}
