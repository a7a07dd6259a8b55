/*
 * Checks with fake time that a stalled script is dropped and can be requested again, and that a
 * loaded one stays.
 */
import { loadScript } from './load-script';

const ADDRESS = 'https://provider.example/form.js';
const scripts = () => document.querySelectorAll(`script[src="${ADDRESS}"]`);

afterEach(() => vi.useRealTimers());

it('gives up on a stalled download, and then loads the script once', async () => {
  vi.useFakeTimers();
  // The expectation is attached before the clock moves, so the rejection is already handled when
  // it comes.
  const stalled = expect(loadScript(ADDRESS)).rejects.toThrow('could not be loaded');
  await vi.advanceTimersByTimeAsync(30_000);
  await stalled;

  const again = loadScript(ADDRESS);
  scripts()[0]!.dispatchEvent(new Event('load'));
  await again;
  // Loading cleared the timer; otherwise it would fire within this minute.
  await vi.advanceTimersByTimeAsync(60_000);
  await loadScript(ADDRESS);
  expect(scripts()).toHaveLength(1);
});
