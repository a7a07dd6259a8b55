/** Makes the kiosk's two tones: `npx tsx scripts/assets/sounds.ts`. */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';

const rate = 44100;
const seconds = 0.45;

/** Two soft bell notes, the second one shortly after the first, as a mono WAV of 16 bits. */
function chime(first: number, second: number): Buffer {
  // A note is silent before its start, rises within 5 ms so that it does not click, and then dies
  // away. The octave above sounds along at a quarter of the strength.
  const bell = (frequency: number, time: number) =>
    time < 0
      ? 0
      : Math.min(1, time * 200) *
        Math.exp(-time * 9) *
        (Math.sin(2 * Math.PI * frequency * time) + 0.25 * Math.sin(4 * Math.PI * frequency * time));
  const samples = Int16Array.from({ length: rate * seconds }, (_, i) => {
    const time = i / rate;
    // Takes the last 50 ms down to zero, as the notes have not quite died away by then.
    const fadeOut = Math.min(1, (seconds - time) * 20);
    // Each bell stays within 1.25, so both together times 0.4 reach 1 at most. A larger factor
    // could leave the 16 bits and wrap around.
    return 32767 * 0.4 * fadeOut * (bell(first, time) + bell(second, time - 0.12));
  });

  const header = Buffer.alloc(44);
  header.write('RIFF', 0);
  // The size leaves out the first 8 bytes of the file: 19845 samples are 39690 bytes, which gives
  // 39726.
  header.writeUInt32LE(36 + samples.byteLength, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(rate, 24);
  header.writeUInt32LE(rate * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write('data', 36);
  header.writeUInt32LE(samples.byteLength, 40);
  return Buffer.concat([header, Buffer.from(samples.buffer)]);
}

/**
 * The folder has to exist, for it is not created here.
 */
const folder = join(import.meta.dirname, '../../public/assets/sound');
writeFileSync(join(folder, 'success.wav'), chime(784, 1175));
writeFileSync(join(folder, 'denied.wav'), chime(440, 330));
