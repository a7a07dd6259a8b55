import { spawnSync } from 'node:child_process';

const PREFIX = 'KORVANE_';

/** Builds the app for a web server or a phone, with the shell's KORVANE_… variables compiled in as its settings. */
const settings = Object.entries(process.env)
  .filter(([name]) => name.startsWith(PREFIX))
  .map(([name, value]) => [name.slice(PREFIX.length), value]);
const define = JSON.stringify({ ...Object.fromEntries(settings), PRODUCTION: true });

const { status } = spawnSync('ng', ['build', '--define', `KORVANE_SETTINGS=${define}`, ...process.argv.slice(2)], {
  stdio: 'inherit',
});
process.exitCode = status ?? 1;
