import { completeAndroid } from './android';
import type { AppIdentity } from './edit';
import { completeIos } from './ios';

/** Runs after each `cap sync`, once for each platform, and adds to the generated project what the app needs. */
const { CAPACITOR_PLATFORM_NAME: platform, CAPACITOR_ROOT_DIR: root, CAPACITOR_CONFIG: config } = process.env;
if (!root || !config) throw new Error('Capacitor runs this script: npx cap sync');

const identity = JSON.parse(config) as AppIdentity;
if (platform === 'ios') completeIos(root, identity);
if (platform === 'android') completeAndroid(root, identity);
