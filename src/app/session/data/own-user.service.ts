import { inject, Service } from '@angular/core';
import { TrainerService } from '#core/data/trainer.service';
import { User } from '#core/models/account/user';
import { StateService } from '#core/state/state.service';
import { StorageService } from '#core/storage/storage.service';
import { UserService } from './user.service';

/** Keeps the copies of the signed-in user's record in step with what the user changes. */
@Service()
export class OwnUserService {
  private readonly state = inject(StateService);
  private readonly storage = inject(StorageService);
  private readonly trainerService = inject(TrainerService);
  private readonly userService = inject(UserService);

  /** For a change that the server has stored. The caches go stale, or they would bring the old values back. */
  async saved(changes: Partial<User>): Promise<void> {
    const user = this.show(changes);
    this.storage.setUser(user);
    this.state.profileState.personal.expire();
    await this.userService.refreshStorageTime(User.USER_LOGINED_CODE);
    if (!this.storage.isClientApp()) await this.trainerService.updateTrainerLoginedInStorage(user);
  }

  /** A picked photo shows at once, and is kept only when it has been uploaded. */
  readonly onAvatarChange = (photo: string | null, isSaved: boolean): void => {
    if (isSaved) void this.saved({ photo: photo ?? '' });
    else this.show({ photo: photo ?? '' });
  };

  private show(changes: Partial<User>): User {
    const { globalState } = this.state;
    return (globalState.user = Object.assign(new User(globalState.user), changes));
  }
}
