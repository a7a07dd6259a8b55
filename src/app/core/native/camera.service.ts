import { inject, Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { FilePicker } from './file-picker';

export type PictureSource = 'library' | 'camera';

interface Reduction {
  /** The longest side, in pixels. */
  readonly size: number;
  /** 1 to 100. */
  readonly quality: number;
}

/** Images from the phone's library or camera; a browser asks for a file instead. */
@Service()
export class CameraService {
  private readonly files = inject(FilePicker);

  /** One downscaled image as a data URL, or undefined when the user cancelled. Call it within the tap. */
  async takePicture(source: PictureSource, reduction: Reduction): Promise<string | undefined> {
    const picture = Capacitor.isNativePlatform()
      ? await onPhone(source, reduction.size).catch(() => undefined)
      : await this.files.pick(['image/*'], source === 'camera');
    return picture && reduce(picture, reduction);
  }
}

async function onPhone(source: PictureSource, size: number): Promise<Blob | undefined> {
  const { Camera } = await import('@capacitor/camera');
  // The plugin downscales first, so the full-size image is never held in memory.
  const options = { targetWidth: size, targetHeight: size, correctOrientation: true };
  const picture =
    source === 'camera' ? await Camera.takePhoto(options) : (await Camera.chooseFromGallery(options)).results[0];
  return picture?.webPath ? (await fetch(picture.webPath)).blob() : undefined;
}

async function reduce(picture: Blob, { size, quality }: Reduction): Promise<string> {
  const bitmap = await createImageBitmap(picture);
  const scale = Math.min(1, size / Math.max(bitmap.width, bitmap.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(bitmap.width * scale));
  canvas.height = Math.max(1, Math.round(bitmap.height * scale));
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  // JPEG has no transparency and would show it black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(bitmap, 0, 0, canvas.width, canvas.height);
  bitmap.close();
  return canvas.toDataURL('image/jpeg', quality / 100);
}
