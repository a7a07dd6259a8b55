/*
 * Checks the rooms named on the command line, turns them into the folders that exist, and runs
 * formatter, linter and tests on these one after the other. A failing step does not stop the later
 * ones; it only makes the exit code 1.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, globSync } from 'node:fs';
import { ROOMS } from './eslint/rooms';

/** Lint, unit tests and browser tests of some rooms: `npm run check -- calendar events`. */
const rooms = process.argv.slice(2);
if (!rooms.length || rooms.some((room) => !ROOMS.includes(room))) {
  console.error(`Name one or more of: ${ROOMS.join(', ')}`);
  process.exit(2);
}

const sources = rooms.map((room) => `src/app/${room}`).filter(existsSync);
const journeys = rooms.map((room) => `tests/${room}/`).filter(existsSync);
const units = sources.filter((folder) => globSync(`${folder}/**/*.spec.ts`).length);

const commands = [
  ['prettier', '--check', '--log-level', 'warn', ...sources, ...journeys],
  ['eslint', ...sources, ...journeys],
  units.length ? ['npm', 'run', '-s', 'unit:app', '--', ...units.flatMap((folder) => ['--include', folder])] : [],
  journeys.length ? ['npm', 'run', '-s', 'e2e', '--', ...journeys] : [],
];

for (const [command, ...args] of commands) {
  // An empty entry leaves `command` undefined and is skipped. A command that cannot start has
  // status null, so it counts as failed.
  if (command && spawnSync(command, args, { stdio: 'inherit' }).status !== 0) process.exitCode = 1;
}
