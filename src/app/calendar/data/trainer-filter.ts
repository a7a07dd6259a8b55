import { inject } from '@angular/core';
import { Trainer } from '#core/models/account/trainer';
import { BusinessService } from '#core/rules/business.service';
import { StorageService } from '#core/storage/storage.service';

/** The chosen trainers, by the id of the trainer who chose them: several may sign in on one device. */
type TrainerChoices = Readonly<Record<string, readonly string[] | undefined>>;

/** Whose events a list shows. Each list keeps its choice on the device, under a storage key of its own. */
export function injectTrainerFilter(key: string) {
  const business = inject(BusinessService);
  const storage = inject(StorageService);

  const isAllowed = () => !storage.isClientApp() && business.trainerAllowed(Trainer.CALENDAR_ALL_PERMISSION);
  const stored = () => storage.getNativeStorage<TrainerChoices>(key) ?? {};
  const ownId = () => {
    const { account_owner_trainer_id, trainer_id, client_trainer_id } = storage.getUser();
    return (storage.isClientApp() ? client_trainer_id : account_owner_trainer_id || trainer_id) || '';
  };

  return {
    isAllowed,
    /** The trainer alone, unless others were chosen and the trainer may still see them. For a client, the own trainer. */
    read(): readonly string[] {
      const chosen = isAllowed() ? stored()[ownId()] : undefined;
      return Array.isArray(chosen) && chosen.length ? chosen.map(String) : [ownId()];
    },
    write: (ids: readonly string[]) => storage.setNativeStorage(key, { ...stored(), [ownId()]: ids }),
  };
}
