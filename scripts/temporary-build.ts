import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/**
 * Builds the sources as they are now into a folder of its own, which goes with the process. Several can run at once,
 * and types are left to `npm test`, so a half-written page elsewhere is in nobody's way.
 */
export function temporaryBuild(...options: string[]): string {
  const folder = mkdtempSync(join(tmpdir(), 'korvane-'));
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
  const { status } = spawnSync('ng', ['build', '--output-path', folder, ...options], {
    env: { ...process.env, NG_BUILD_TYPE_CHECK: '0', NG_BUILD_CHUNKS_ROLLDOWN: 'false' },
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  if (status !== 0) process.exit(1);
  return join(folder, 'browser');
}
