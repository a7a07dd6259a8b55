import { Capacitor } from '@capacitor/core';

/** Calls back each time the network has returned. */
export async function onReconnect(react: () => void): Promise<void> {
  if (!Capacitor.isNativePlatform()) return addEventListener('online', react);
  const { Network } = await import('@capacitor/network');
  let { connected } = await Network.getStatus();
  await Network.addListener('networkStatusChange', (status) => {
    // The event also fires on a switch from one network to another.
    if (status.connected && !connected) react();
    connected = status.connected;
  });
}
