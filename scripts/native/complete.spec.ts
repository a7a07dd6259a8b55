/*
 * Creates iOS and Android projects in a temporary folder with the real Capacitor command line,
 * syncs them under two identities, and then looks into the resulting files. The tests share these
 * projects, which are built once and removed at the end.
 */
import { execFileSync } from 'node:child_process';
import {
  copyFileSync,
  cpSync,
  existsSync,
  globSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  symlinkSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { write } from './edit';

const root = mkdtempSync(join(tmpdir(), 'korvane-native-'));
const read = (file: string) => readFileSync(join(root, file), 'utf8');
/**
 * Text that occurs twice splits the file into three pieces, hence the minus one.
 */
const count = (file: string, text: string) => read(file).split(text).length - 1;

function cap(settings: Record<string, string>, ...args: string[]): void {
  // With piped output, Node puts what the command wrote to stderr into the error's message, where
  // the test of the refused sync looks for the file name.
  execFileSync(resolve('node_modules/.bin/cap'), args, {
    cwd: root,
    env: { ...process.env, ...settings },
    stdio: 'pipe',
  });
}

/** A sync rewrites the Package.swift of every plugin: it gets copies of the plugins, and links to all else. */
function linkPackages(): void {
  // Scoped packages are taken one by one, so that a single scope can hold both copies and links.
  for (const name of globSync(['.bin', '[!.@]*', '@*/*'], { cwd: 'node_modules' })) {
    const [source, target] = [resolve('node_modules', name), join(root, 'node_modules', name)];
    mkdirSync(dirname(target), { recursive: true });
    if (existsSync(join(source, 'Package.swift'))) cpSync(source, target, { recursive: true });
    else symlinkSync(source, target);
  }
}

// Fresh projects of the plain app, synced once as that and then as another brand.
beforeAll(() => {
  for (const file of ['package.json', 'capacitor.config.ts']) copyFileSync(file, join(root, file));
  symlinkSync(resolve('scripts'), join(root, 'scripts'));
  linkPackages();
  cap({}, 'add', 'ios');
  cap({}, 'add', 'android');
  // A minimal page stands in for the web build that a sync copies into both projects.
  write(join(root, 'dist/index.html'), '<html><head></head></html>');
  cap({}, 'sync');
  // The name tests the escaping: `&` must become `&amp;`, Android needs a backslash before the
  // apostrophe, and `$1` would turn into a group's text if `setValue` replaced with a plain
  // string.
  cap({ KORVANE_APP_ID: 'com.example.pellard', KORVANE_APP_NAME: "Pat's $1 Gym & Spa" }, 'sync');
}, 180_000);
afterAll(() => rmSync(root, { recursive: true }));

const XCODE = 'ios/App/App.xcodeproj/project.pbxproj';
const MAIN = 'android/app/src/main';

// Exact counts show that the second sync repeated no addition. MainActivity holds two
// registrations, but only the later one stands directly before `super.onCreate`, since each is
// inserted right there. The version is the one in package.json and has to change along with it.
test.each([
  [XCODE, 'PRODUCT_BUNDLE_IDENTIFIER = com.example.pellard;', 2],
  [XCODE, 'MARKETING_VERSION = 6.5.3;', 2],
  [XCODE, 'CODE_SIGN_ENTITLEMENTS = App/App.entitlements;', 2],
  [XCODE, 'PrivacyInfo.xcprivacy in Resources', 2],
  ['ios/App/App/Info.plist', "<string>Pat's $1 Gym &amp; Spa</string>", 1],
  ['ios/App/App/Info.plist', 'NSCameraUsageDescription', 1],
  ['ios/App/App/AppDelegate.swift', 'didRegisterForRemoteNotificationsWithDeviceToken', 1],
  ['ios/App/App/App.entitlements', 'aps-environment', 1],
  ['ios/App/App/PrivacyInfo.xcprivacy', 'NSPrivacyAccessedAPICategoryFileTimestamp', 1],
  ['android/app/build.gradle', '"com.example.pellard"', 1],
  ['android/app/build.gradle', 'versionName "6.5.3"', 1],
  [`${MAIN}/res/values/strings.xml`, "Pat\\'s $1 Gym &amp; Spa", 2],
  [`${MAIN}/AndroidManifest.xml`, 'android.permission.CAMERA', 1],
  [`${MAIN}/AndroidManifest.xml`, '@drawable/ic_notification', 1],
  [`${MAIN}/java/app/korvane/MainActivity.java`, 'Plugin.class);', 2],
  [`${MAIN}/java/app/korvane/MainActivity.java`, 'Plugin.class);\n        super.onCreate', 1],
  ['android/app/build.gradle', 'firebase-messaging', 1],
])('after two syncs %s holds %s', (file, text, times) => {
  expect(count(file, text)).toBe(times);
});

test('a sync refuses half of what push on Android needs', () => {
  expect(() => cap({ KORVANE_ANDROID_SENDER_ID: '1' }, 'sync', 'android')).toThrow('google-services.json');
});

test('our pictures replace the stock ones', () => {
  const icon = readFileSync(join(root, 'ios/App/App/Assets.xcassets/AppIcon.appiconset/AppIcon-512@2x.png'));
  expect(icon.equals(readFileSync('public/assets/icon/icon-1024.png'))).toBe(true);
  // Two resources of one name would stop the Android build.
  expect(existsSync(join(root, MAIN, 'res/drawable/splash.png'))).toBe(false);
  // The drawing keeps the resource name `splash`, so references to it still resolve.
  expect(read(`${MAIN}/res/drawable/splash.xml`)).toContain('@drawable/ic_mark');
});
