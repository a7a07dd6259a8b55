import { spawnSync } from 'node:child_process';
import { temporaryBuild } from './temporary-build';

/**
 * Browser tests on the sources as they are now: `npm run e2e -- tests/shell`. Pictures of failures get a
 * folder of their own, for every run sweeps its folder first.
 */
const args = ['test', '--output', `test-results/${process.pid}`, ...process.argv.slice(2)];
const { status } = spawnSync('playwright', args, {
  env: { ...process.env, KORVANE_DIST: temporaryBuild('-c', 'development') },
  stdio: 'inherit',
});
process.exitCode = status ?? 1;
