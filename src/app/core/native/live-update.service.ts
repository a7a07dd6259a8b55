import { Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/**
 * Live updates of the web bundle, without a store release. The plugin installs only what is signed with the key
 * to the `publicKey` of capacitor.config.ts; a phone build without that key has no `appId` either, and no updates.
 */
@Service()
export class LiveUpdateService {
  async checkForUpdate(): Promise<boolean> {
    if (!Capacitor.isNativePlatform()) return false;
    const { LiveUpdate } = await import('@capawesome/capacitor-live-update');
    if (!(await LiveUpdate.getConfig()).appId) return false;
    const { bundleId: current } = await LiveUpdate.getCurrentBundle();
    // Offline: no update is available.
    const { bundleId: latest } = await LiveUpdate.fetchLatestBundle().catch(() => ({ bundleId: null }));
    return !!latest && latest !== current;
  }

  /** Downloads the newest build, reporting progress in percent, and restarts the app with it. */
  async install(progress: (percent: number) => void): Promise<void> {
    const { LiveUpdate } = await import('@capawesome/capacitor-live-update');
    const listener = await LiveUpdate.addListener('downloadBundleProgress', (event) => progress(event.progress * 100));
    try {
      await LiveUpdate.sync();
      await LiveUpdate.reload();
    } finally {
      await listener.remove();
    }
  }

  /** Confirms that this build has started; otherwise the plugin rolls back to the previous one. */
  async confirmStart(): Promise<void> {
    if (!Capacitor.isNativePlatform()) return;
    const { LiveUpdate } = await import('@capawesome/capacitor-live-update');
    await LiveUpdate.ready();
  }
}
