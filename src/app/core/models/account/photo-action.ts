/** The kinds of photo that can be taken, chosen and removed. */
export enum PhotoAction {
  SET_CLIENT_PROFILE_AVATAR = 'client_profile_avatar',
  SET_TRAINER_PROFILE_AVATAR = 'trainer_profile_avatar',
  SET_CLIENT_MANAGEMENT_AVATAR = 'client_management_avatar',
  /** This one is also the name of its action. */
  SET_PRODUCT_PHOTO = 'product_photo',
}
