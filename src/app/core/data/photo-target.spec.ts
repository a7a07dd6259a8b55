import { PhotoAction } from '../models/account/photo-action';
import { User } from '../models/account/user';
import { photoTarget } from './photo-target';

const owner = new User({ id: '1', account_owner_trainer_id: '1' });
const staff = new User({ id: '5', trainer_id: '5' });
const client = new User({ id: '9' });

it.each([
  ['a client themselves', PhotoAction.SET_CLIENT_PROFILE_AVATAR, undefined, client, 'client_photo', {}, '9'],
  ['a client', PhotoAction.SET_CLIENT_MANAGEMENT_AVATAR, '9', staff, 'client_photo', { client_id: '9' }, '9'],
  ['the owner', PhotoAction.SET_TRAINER_PROFILE_AVATAR, undefined, owner, 'trainer_photo', { trainer_id: '1' }, '1'],
  ['a trainer themselves', PhotoAction.SET_TRAINER_PROFILE_AVATAR, undefined, staff, 'trainer_photo', {}, '5'],
  ['another trainer', PhotoAction.SET_TRAINER_PROFILE_AVATAR, '5', owner, 'trainer_photo', { trainer_id: '5' }, '5'],
  ['a product', PhotoAction.SET_PRODUCT_PHOTO, '3', staff, 'product_photo', { product_id: '3' }, '3'],
])('the photo of %s', (_, action, id, user, request, form, removed) => {
  expect(photoTarget(action, id, user)).toEqual({ request, form, owner: removed });
});
