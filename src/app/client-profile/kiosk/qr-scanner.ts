import { decodeQR } from 'qr/decode.js';
import { wait } from '#core/base/wait';

const SCAN_INTERVAL = 150;
/** Frames are scaled down to this size: decoding runs on the main thread. */
const LONGEST_SIDE = 720;

/** Shows a camera in a video element and reads QR codes from it, on phones and in browsers alike. */
export class QrScanner {
  private readonly canvas = document.createElement('canvas');
  private stream: MediaStream | undefined;
  private openings = 0;
  private isClosed = false;

  constructor(private readonly video: HTMLVideoElement) {}

  /** Rejects when there is no camera, or with a `NotAllowedError` when access is denied. */
  async open(isFront: boolean): Promise<void> {
    // Phones give one camera at a time.
    this.release();
    const opening = ++this.openings;
    const stream = await navigator.mediaDevices.getUserMedia({
      video: { facingMode: isFront ? 'user' : 'environment' },
    });
    if (this.isClosed || opening !== this.openings) return stop(stream);
    this.video.muted = true;
    this.video.srcObject = this.stream = stream;
  }

  /** The system takes the camera away from an app in the background, or for a call. */
  get isInterrupted(): boolean {
    return this.stream?.active === false;
  }

  /** A camera without a torch stays as it is. */
  async setTorch(torch: boolean): Promise<void> {
    const [track] = this.stream?.getVideoTracks() ?? [];
    await track?.applyConstraints({ advanced: [{ torch } as MediaTrackConstraintSet] }).catch(() => undefined);
  }

  /** Resolves with the text of the next code, or with nothing once the scanner is closed. */
  async scan(): Promise<string | undefined> {
    while (!this.isClosed) {
      const text = this.read();
      if (text) return text;
      await wait(SCAN_INTERVAL);
    }
    return undefined;
  }

  close(): void {
    this.isClosed = true;
    this.release();
  }

  private release(): void {
    if (this.stream) stop(this.stream);
    this.stream = undefined;
    this.video.srcObject = null;
  }

  private read(): string | undefined {
    const { canvas, video } = this;
    const context = canvas.getContext('2d', { willReadFrequently: true });
    if (!context || !video.videoWidth) return undefined;
    const scale = Math.min(1, LONGEST_SIDE / Math.max(video.videoWidth, video.videoHeight));
    canvas.width = Math.round(video.videoWidth * scale);
    canvas.height = Math.round(video.videoHeight * scale);
    context.drawImage(video, 0, 0, canvas.width, canvas.height);
    const { width, height, data } = context.getImageData(0, 0, canvas.width, canvas.height);
    try {
      return decodeQR({ width, height, data });
    } catch {
      // The decoder throws for every frame without a code.
      return undefined;
    }
  }
}

function stop(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}
