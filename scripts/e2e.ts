import { spawnSync } from 'node:child_process';
import { temporaryBuild } from './temporary-build';

/**
 * Browser tests on the sources as they are now: `npm run e2e -- tests/shell`. Screenshots of failures get
 * a folder of their own, because each run first empties its output folder.
 */
const args = ['test', '--output', `test-results/${process.pid}`, ...process.argv.slice(2)];
const { status } = spawnSync('playwright', args, {
  env: { ...process.env, KORVANE_DIST: temporaryBuild('-c', 'development') },
  stdio: 'inherit',
});
process.exitCode = status ?? 1;
