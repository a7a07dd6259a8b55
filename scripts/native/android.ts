import { existsSync, globSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { addPlugins } from './android-plugins';
import { addOnce, type AppIdentity, type AppVersion, edit, escapeXml, setValue, write } from './edit';

const ANDROID = 'xmlns:android="http://schemas.android.com/apk/res/android"';
const VIOLET = '#7956EC';

const PERMISSIONS = {
  CAMERA: '',
  // Android 10 and older need these to save a download.
  READ_EXTERNAL_STORAGE: ' android:maxSdkVersion="29"',
  WRITE_EXTERNAL_STORAGE: ' android:maxSdkVersion="29"',
};

/** Without it, the camera permission hides the app from devices that have no camera. */
const OPTIONAL_CAMERA = '    <uses-feature android:name="android.hardware.camera" android:required="false" />\n';

const NOTIFICATION_ICON = 'com.google.firebase.messaging.default_notification_icon';

/** The mark of `favicon.svg`, which is 64 units wide, with a margin around it. */
const mark = (dp: number, margin: number, dotColor: string) => `<vector ${ANDROID}
    android:width="${dp}dp" android:height="${dp}dp"
    android:viewportWidth="${64 + 2 * margin}" android:viewportHeight="${64 + 2 * margin}">
    <group android:translateX="${margin}" android:translateY="${margin}">
        <path android:pathData="M19,16v32M45,48L31.5,34.5l6,-6" android:strokeColor="#FFFFFF"
            android:strokeWidth="8" android:strokeLineCap="round" android:strokeLineJoin="round" />
        <path android:pathData="M39,19a6,6 0 1,0 12,0a6,6 0 1,0 -12,0" android:fillColor="${dotColor}" />
    </group>
</vector>
`;

const SPLASH = `<layer-list ${ANDROID}>
    <item android:drawable="@color/ic_launcher_background" />
    <item android:drawable="@drawable/ic_mark" android:width="192dp" android:height="192dp" android:gravity="center" />
</layer-list>
`;

export function completeAndroid(root: string, { appId, appName, version, build }: AppIdentity & AppVersion): void {
  // With the sender id alone the app crashes at every start, and with the file alone it gets no push notifications.
  const hasFirebase = existsSync(join(root, 'android/app/google-services.json'));
  if (hasFirebase !== !!process.env['KORVANE_ANDROID_SENDER_ID']) {
    throw new Error('Push on Android needs both KORVANE_ANDROID_SENDER_ID and android/app/google-services.json');
  }

  const main = join(root, 'android/app/src/main');
  const res = join(main, 'res');

  // The namespace stays: it names the Java package, and only the application id identifies the app.
  edit(
    join(root, 'android/app/build.gradle'),
    setValue(/(applicationId\s*=?\s*")[^"]*/, appId),
    setValue(/(versionName\s*=?\s*")[^"]*/, version),
    setValue(/(versionCode\s*=?\s*)\d+/, `${build}`),
  );
  const name = escapeXml(appName).replace(/['"\\]|^[@?]/g, '\\$&');
  edit(
    join(res, 'values/strings.xml'),
    setValue(/(name="(?:app_name|title_activity_main)">)[^<]*/g, name),
    setValue(/(name="(?:package_name|custom_url_scheme)">)[^<]*/g, appId),
  );

  edit(
    join(main, 'AndroidManifest.xml'),
    ...Object.entries(PERMISSIONS).map(([permission, limit]) => {
      const attribute = `android:name="android.permission.${permission}"`;
      return addOnce(attribute, /<\/manifest>/, `    <uses-permission ${attribute}${limit} />\n`);
    }),
    addOnce('"android.hardware.camera"', /<\/manifest>/, OPTIONAL_CAMERA),
    addOnce(
      NOTIFICATION_ICON,
      /<\/application>/,
      `    <meta-data android:name="${NOTIFICATION_ICON}" android:resource="@drawable/ic_notification" />\n    `,
    ),
  );

  addPlugins(join(root, 'android/app'));

  // Vectors serve every density, and every Android version that the app installs on has adaptive icons.
  for (const stock of globSync(['drawable*/splash.png', 'mipmap-*/ic_launcher*.png'], { cwd: res })) {
    rmSync(join(res, stock));
  }
  write(join(res, 'drawable/ic_mark.xml'), mark(108, 22, '#7FD8FF'));
  write(join(res, 'drawable/ic_notification.xml'), mark(24, -8, '#FFFFFF'));
  write(join(res, 'drawable/splash.xml'), SPLASH);
  edit(join(res, 'values/ic_launcher_background.xml'), setValue(/(name="ic_launcher_background">)[^<]*/, VIOLET));
  for (const icon of ['ic_launcher', 'ic_launcher_round']) {
    edit(
      join(res, `mipmap-anydpi-v26/${icon}.xml`),
      setValue(/(<foreground android:drawable=")[^"]*/, '@drawable/ic_mark'),
    );
  }
}
