import { Service } from '@angular/core';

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
  /** One downscaled image as a data URL, or undefined when the user cancelled. */
  async takePicture(source: PictureSource, reduction: Reduction): Promise<string | undefined> {
    const address = await pick(source, reduction.size).catch(() => undefined);
    if (!address) return undefined;
    const picture = await (await fetch(address)).blob();
    URL.revokeObjectURL(address);
    return reduce(picture, reduction);
  }
}

async function pick(source: PictureSource, size: number): Promise<string | undefined> {
  const { Camera } = await import('@capacitor/camera');
  // On a phone the plugin downscales first, so the full-size image is never held in memory.
  const options = { targetWidth: size, targetHeight: size, correctOrientation: true, webUseInput: true };
  if (source === 'camera') return (await Camera.takePhoto(options)).webPath;
  return (await Camera.chooseFromGallery(options)).results[0]?.webPath;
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
