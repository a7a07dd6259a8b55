// Not imported lazily: Safari allows a write only while the tap is still being handled.
import { Clipboard } from '@capacitor/clipboard';

/** False when the device refused the write: say "Copied" only on true. */
export function copyText(text: string): Promise<boolean> {
  return Clipboard.write({ string: text }).then(
    () => true,
    () => false,
  );
}
