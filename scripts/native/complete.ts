import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { completeAndroid } from './android';
import type { AppIdentity, AppVersion } from './edit';
import { completeIos } from './ios';

/** Runs after each `cap sync`, once for each platform, and adds to the generated project what the app needs. */
const { CAPACITOR_PLATFORM_NAME: platform, CAPACITOR_ROOT_DIR: root, CAPACITOR_CONFIG: config } = process.env;
if (!root || !config) throw new Error('Capacitor runs this script: npx cap sync');

const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8')) as AppVersion;
const identity = { ...(JSON.parse(config) as AppIdentity), version, build: Math.floor(Date.now() / 60_000) };
if (platform === 'ios') completeIos(root, identity);
if (platform === 'android') completeAndroid(root, identity);
