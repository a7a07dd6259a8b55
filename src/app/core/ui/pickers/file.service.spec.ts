import { TestBed } from '@angular/core/testing';
import { serve } from '../../../../testing/service';
import { notice } from '../../../../testing/words';
import { AlertService } from '../../feedback/alert.service';
import { DialogService } from '../../feedback/dialog.service';
import { PhotoAction } from '../../models/account/photo-action';
import { CameraService } from '../../native/camera.service';
import { Environment } from '../../base/environment';
import { StateService } from '../../state/state.service';
import { FileService } from './file.service';

const picture = `data:image/jpeg;base64,${btoa('a picture')}`;
const former = 'https://photos.example/former.png';

/** The user makes this choice, and says yes to every question. */
function open(choice: 'library' | 'remove', takePicture = () => Promise.resolve<string | undefined>(picture)) {
  localStorage.clear();
  document.body.replaceChildren();
  TestBed.configureTestingModule({
    providers: [
      { provide: DialogService, useValue: { open: () => Promise.resolve(choice) } },
      { provide: AlertService, useValue: { confirm: () => Promise.resolve(true) } },
      { provide: CameraService, useValue: { takePicture } },
    ],
  });
  return { service: TestBed.inject(FileService), show: vi.fn(), keep: vi.fn() };
}

const { SET_CLIENT_MANAGEMENT_AVATAR, SET_TRAINER_PROFILE_AVATAR } = PhotoAction;

it.each([
  ['stored', { photo: 'files/1.png' }, `${Environment.BASE_URL}/files/1.png`, true, 'Photo uploaded successfully'],
  ['stored all the same', { photo: 'files/1.png', error: 'Blurred' }, `${Environment.BASE_URL}/files/1.png`, true, ''],
  ['refused', { error: 'File size limit is 30Mb' }, former, false, 'File size limit is 30Mb'],
  ['not understood', undefined, former, false, 'Unable to process image'],
  ['too large', new Response('', { status: 413 }), former, false, 'Photo upload failed'],
  // The former one may be gone.
  ['lost', new Response('', { status: 504 }), picture, false, 'may have gone through'],
])('a chosen picture shows at once; when it is %s, the right photo stays', async (_, answer, photo, isSaved, told) => {
  const { service, show } = open('library');
  const asked = serve({ client_photo: answer });
  await service.openAvatarActionSheet(former, SET_CLIENT_MANAGEMENT_AVATAR, show, '9');

  expect(show).toHaveBeenNthCalledWith(1, picture, false);
  expect(show).toHaveBeenLastCalledWith(photo, isSaved);
  expect(notice()).toContain(told);
  expect(TestBed.inject(StateService).globalState.isLoadingScreen).toBe(false);
  const { client_id, photo: file } = asked[0]!.body as { client_id: string; photo: File };
  expect([client_id, file.type, await file.text()]).toEqual(['9', 'image/png', 'a picture']);
  expect(file.name).toMatch(/^\d{14}\.png$/);
});

it('keeps the picture of a new record until the record exists', async () => {
  const { service, show, keep } = open('library');
  const asked = serve({ trainer_photo: { photo: 'files/1.png' } });
  await service.openAvatarActionSheet('', SET_TRAINER_PROFILE_AVATAR, show, undefined, keep);
  expect([keep.mock.calls, asked]).toEqual([[[picture]], []]);

  await service.uploadImage({
    fileUri: picture,
    action: SET_TRAINER_PROFILE_AVATAR,
    // As some answers have it.
    clientId: 5 as unknown as string,
    triggerAvatarChange: show,
  });
  expect(asked[0]?.body).toMatchObject({ trainer_id: '5' });
});

it('removes the photo of a new record without asking the service, which would take the owner’s', async () => {
  const { service, show, keep } = open('remove');
  const asked = serve({});
  await service.openAvatarActionSheet(picture, SET_TRAINER_PROFILE_AVATAR, show, undefined, keep);
  expect([show.mock.calls, keep.mock.calls, asked]).toEqual([[[null, false]], [['']], []]);
});

it.each([
  ['removed', { success: 1 }, [[null, true]], 'Photo has been removed'],
  ['refused', Response.json({ error: 'No permission' }), [], 'Photo cannot be removed'],
])('a removal that is %s', async (_, answer, shown, told) => {
  const { service, show } = open('remove');
  const asked = serve({ client_photo: answer });
  await service.openAvatarActionSheet(former, SET_CLIENT_MANAGEMENT_AVATAR, show, '9');
  expect(asked[0]?.body).toMatchObject({ delete_id: '9' });
  expect(show.mock.calls).toEqual(shown);
  expect(notice()).toBe(told);
});

it.each([
  ['comes back without a picture', () => Promise.resolve(undefined), ''],
  ['chooses what is no picture', () => Promise.reject(new Error('no picture')), 'Unable to process image'],
])('changes nothing when the user %s', async (_, takePicture, told) => {
  const { service, show } = open('library', takePicture);
  await service.openAvatarActionSheet(former, SET_CLIENT_MANAGEMENT_AVATAR, show, '9');
  expect(show).not.toHaveBeenCalled();
  expect(notice()).toBe(told);
});
