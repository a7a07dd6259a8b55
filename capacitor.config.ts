import type { CapacitorConfig } from '@capacitor/cli';

const { KORVANE_APP_ID, KORVANE_APP_NAME, KORVANE_UPDATE_ID, KORVANE_UPDATE_KEY } = process.env;

const config: CapacitorConfig = {
  // The app takes the name of its brand from the last piece.
  appId: KORVANE_APP_ID ?? 'app.korvane',
  appName: KORVANE_APP_NAME ?? 'Korvane',
  webDir: 'dist',
  // The same as the build's, in package.json. On an older web view the page says what to update.
  android: { minWebViewVersion: 119 },
  server: { errorPath: 'too-old.html' },
  plugins: {
    PushNotifications: { presentationOptions: ['badge', 'sound', 'banner', 'list'] },
    // The app takes the splash screen away when it has something to show.
    SplashScreen: { launchAutoHide: false },
    // Only signed updates: without the key there are none. One that does not report its start is taken back.
    LiveUpdate: KORVANE_UPDATE_KEY
      ? { appId: KORVANE_UPDATE_ID, publicKey: KORVANE_UPDATE_KEY, readyTimeout: 10_000 }
      : {},
  },
};

export default config;
