import { PhotoAction } from '../models/account/photo-action';
import { User } from '../models/account/user';

export interface PhotoTarget {
  /** The action that stores and removes the photo, and the name of its member in the answer. */
  readonly request: string;
  /** Identifies whose photo is uploaded; absent for the signed-in user's own. */
  readonly form: Readonly<Record<string, string>>;
  /** Identifies whose photo is deleted. */
  readonly owner: string | undefined;
}

/** Where the photo of a record goes. */
export function photoTarget(action: PhotoAction, id: string | undefined, user: User): PhotoTarget {
  switch (action) {
    case PhotoAction.SET_CLIENT_PROFILE_AVATAR:
      return { request: User.SET_CLIENT_AVATAR_REQUEST, form: {}, owner: user.id };
    case PhotoAction.SET_CLIENT_MANAGEMENT_AVATAR:
      return { request: User.SET_CLIENT_AVATAR_REQUEST, form: named('client_id', id), owner: id };
    case PhotoAction.SET_PRODUCT_PHOTO:
      return { request: action, form: named('product_id', id), owner: id };
    case PhotoAction.SET_TRAINER_PROFILE_AVATAR: {
      const trainer = id || user.account_owner_trainer_id;
      return {
        request: User.SET_TRAINER_AVATAR_REQUEST,
        form: named('trainer_id', trainer),
        owner: trainer || user.trainer_id,
      };
    }
  }
}

const named = (name: string, id: string | undefined): Record<string, string> => (id ? { [name]: id } : {});
