import { inject, Service } from '@angular/core';
import { format } from 'date-fns';
import { injectRun, MAY_BE_DONE, Outcome } from '../../feedback/run';
import { businessNow } from '../../format/business-time';
import { PhotoAction } from '../../models/account/photo-action';
import { toPhotoUrl } from '../../models/value-parsers';
import { CameraService, PictureSource } from '../../native/camera.service';
import { ApiReply } from '../../models/api-reply';
import { ApiService } from '../../remote/api.service';
import { injectMenu, MenuEntry } from '../layout/menu';
import { photoTarget } from '../../data/photo-target';

/** Previews a photo, or none. Only a saved photo goes into the record and the cached lists. */
type ShowPhoto = (photo: string | null, isSaved: boolean) => void;

interface PhotoUpload {
  /** The address that `setFileUri` was given. */
  readonly fileUri: string;
  readonly action: PhotoAction;
  /** Whose photo it is: a client, a member of the staff or a product. */
  readonly clientId?: string;
  readonly triggerAvatarChange: ShowPhoto;
  /** Restored when the server rejects the upload. */
  readonly formerPhoto?: string | null;
}

const REDUCTION = { size: 400, quality: 30 };
const UNREADABLE = 'Unable to process image';

/** Photos of people and products. */
@Service()
export class FileService extends ApiService {
  private readonly camera = inject(CameraService);
  private readonly openMenu = injectMenu();
  private readonly run = injectRun();

  /**
   * Offers to choose, take and remove the photo of a record. An image is previewed at once and is stored, or handed to
   * `setFileUri` while its record has no id; `uploadImage` stores it then. An empty URL clears it.
   */
  async openAvatarActionSheet(
    photo: string | null | undefined,
    action: PhotoAction,
    triggerAvatarChange: ShowPhoto,
    clientId?: string,
    setFileUri?: (address: string) => void,
  ): Promise<void> {
    const keep = clientId ? undefined : setFileUri;
    const choice = await this.openMenu('', photoMenu(!!photo));
    if (!choice) return;
    if (choice === 'remove' && !keep) return this.remove(action, triggerAvatarChange, clientId);

    const fileUri = choice === 'remove' ? '' : await this.takePicture(choice);
    if (fileUri === undefined) return;
    triggerAvatarChange(fileUri || null, false);
    if (keep) keep(fileUri);
    else await this.uploadImage({ fileUri, action, clientId, triggerAvatarChange, formerPhoto: photo });
  }

  /** Resolves when the upload has ended, with what became of it. */
  async uploadImage({
    fileUri,
    action,
    clientId,
    triggerAvatarChange,
    formerPhoto,
  }: PhotoUpload): Promise<Outcome<string>['is']> {
    const { is } = await this.run.outcome({
      send: () => this.sendPhoto(fileUri, action, clientId),
      done: 'Photo uploaded successfully',
      refused: (error) => error || 'Photo upload failed',
      lost: MAY_BE_DONE,
      then: (photo) => triggerAvatarChange(toPhotoUrl(photo), true),
    });
    // Without an answer the former photo may be gone.
    if (is === 'refused') triggerAvatarChange(formerPhoto || null, false);
    return is;
  }

  private async takePicture(source: PictureSource): Promise<string | undefined> {
    try {
      return await this.camera.takePicture(source, REDUCTION);
    } catch {
      this.toast.danger(UNREADABLE);
      return undefined;
    }
  }

  private async sendPhoto(fileUri: string, action: PhotoAction, id?: string): Promise<ApiReply<string> | undefined> {
    const { request, form } = photoTarget(action, id, this.storage.getUser());
    const name = `${format(businessNow(), 'yyyyMMddHHmmss')}.png`;
    const reply = await this.upload<string>(request, { ...form, photo: toFile(fileUri) }, name);
    if (!reply?.result) return reply;
    const { photo, error } = this.stripData<{ photo?: string; error?: string }>(reply, request, {});
    return photo ? { result: true, data: photo } : { error: error || UNREADABLE };
  }

  private async remove(action: PhotoAction, triggerAvatarChange: ShowPhoto, id?: string): Promise<void> {
    const { request, owner } = photoTarget(action, id, this.storage.getUser());
    await this.run({
      removes: true,
      ask: { message: 'Are you sure you want to remove this photo?' },
      send: () => this.hapiDelete(request, owner),
      done: 'Photo has been removed',
      refused: 'Photo cannot be removed',
      then: () => triggerAvatarChange(null, true),
    });
  }
}

const photoMenu = (hasPhoto: boolean): readonly MenuEntry<PictureSource | 'remove'>[] => [
  { key: 'library', label: 'Photo Library', icon: 'images-outline', isInTap: true },
  { key: 'camera', label: 'Take Photo', icon: 'camera-outline', isInTap: true },
  { key: 'remove', label: 'Remove', icon: 'trash-outline', shown: hasPhoto, isDanger: true },
];

/** The server expects this type, whatever the image's real one. */
function toFile(dataAddress: string): Blob {
  const bytes = atob(dataAddress.slice(dataAddress.indexOf(',') + 1));
  return new Blob([Uint8Array.from(bytes, (sign) => sign.charCodeAt(0))], { type: 'image/png' });
}
