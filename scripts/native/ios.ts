import { copyFileSync, existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { addOnce, type AppIdentity, type AppVersion, edit, escapeXml, setValue, write } from './edit';

const PICTURES = join(import.meta.dirname, '../../public/assets/icon');

/** The same as the build's, in package.json. */
const LEAST_IOS = '17.0';

/** iOS ends an app that opens the camera or the photo library without saying why. */
const INFO = {
  NSCameraUsageDescription: '<string>To take profile and progress photos, and to scan check-in codes.</string>',
  NSPhotoLibraryUsageDescription: '<string>To choose photos for profiles and uploads.</string>',
  NSPhotoLibraryAddUsageDescription: '<string>To save the photos that you take or download.</string>',
  // Together these show downloads in the Files app.
  UIFileSharingEnabled: '<true/>',
  LSSupportsOpeningDocumentsInPlace: '<true/>',
};

const PUSH_METHODS = `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken token: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: token)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }
`;

/** The reasons that Apple wants for what the file system and live update plugins call. */
const ACCESSED_APIS = { FileTimestamp: 'C617.1', UserDefaults: 'CA92.1' };

const PRIVACY = 'PrivacyInfo.xcprivacy';
const PRIVACY_FILE_ID = 'C0DE00000000000000000001';
const PRIVACY_BUILD_ID = 'C0DE00000000000000000002';

export function completeIos(root: string, { appId, appName, version, build }: AppIdentity & AppVersion): void {
  const app = join(root, 'ios/App/App');
  edit(
    join(app, 'Info.plist'),
    setValue(/(<key>CFBundleDisplayName<\/key>\s*<string>)[^<]*/, escapeXml(appName)),
    ...Object.entries(INFO).map(([key, value]) =>
      addOnce(`<key>${key}</key>`, /<\/dict>\s*<\/plist>/, `\t<key>${key}</key>\n\t${value}\n`),
    ),
  );
  edit(join(app, 'AppDelegate.swift'), addOnce('capacitorDidRegisterForRemoteNotifications', /\}\s*$/, PUSH_METHODS));

  // Xcode changes "development" to "production" when it exports for the store.
  createPlist(join(app, 'App.entitlements'), '<key>aps-environment</key><string>development</string>');
  const apis = Object.entries(ACCESSED_APIS).map(
    ([api, reason]) => `<dict>
  <key>NSPrivacyAccessedAPIType</key><string>NSPrivacyAccessedAPICategory${api}</string>
  <key>NSPrivacyAccessedAPITypeReasons</key><array><string>${reason}</string></array>
</dict>`,
  );
  createPlist(join(app, PRIVACY), `<key>NSPrivacyAccessedAPITypes</key>\n<array>\n${apis.join('\n')}\n</array>`);

  edit(
    join(root, 'ios/App/App.xcodeproj/project.pbxproj'),
    setValue(/(PRODUCT_BUNDLE_IDENTIFIER = )[^;]*/g, appId),
    setValue(/(MARKETING_VERSION = )[^;]*/g, version),
    setValue(/(CURRENT_PROJECT_VERSION = )[^;]*/g, `${build}`),
    setValue(/(IPHONEOS_DEPLOYMENT_TARGET = )[^;]*/g, LEAST_IOS),
    addOnce('CODE_SIGN_ENTITLEMENTS', /INFOPLIST_FILE = /g, 'CODE_SIGN_ENTITLEMENTS = App/App.entitlements;\n\t\t\t\t'),
    addPrivacyResource,
  );

  const assets = join(app, 'Assets.xcassets');
  replacePictures(join(assets, 'AppIcon.appiconset'), 'icon-1024.png');
  replacePictures(join(assets, 'Splash.imageset'), 'splash.png');
}

/** An Xcode resource stands in four lists: build files, file references, its group, and the build phase. */
function addPrivacyResource(project: string): string {
  if (project.includes(PRIVACY)) return project;
  const file = `${PRIVACY_FILE_ID} /* ${PRIVACY} */`;
  const build = `${PRIVACY_BUILD_ID} /* ${PRIVACY} in Resources */`;
  const reference = `{isa = PBXFileReference; lastKnownFileType = text.xml; path = ${PRIVACY}; sourceTree = "<group>"; }`;
  return [
    setValue(/(Begin PBXBuildFile section \*\/\n)/, `\t\t${build} = {isa = PBXBuildFile; fileRef = ${file}; };\n`),
    setValue(/(Begin PBXFileReference section \*\/\n)/, `\t\t${file} = ${reference};\n`),
    setValue(/(\/\* Info\.plist \*\/,\n)/, `\t\t\t\t${file},\n`),
    setValue(/(\/\* Assets\.xcassets in Resources \*\/,\n)/, `\t\t\t\t${build},\n`),
  ].reduce((text, change) => change(text), project);
}

/** Leaves an existing file alone: Xcode writes further capabilities and declarations into it. */
function createPlist(file: string, entries: string): void {
  if (existsSync(file)) return;
  write(file, `<?xml version="1.0" encoding="UTF-8"?>\n<plist version="1.0">\n<dict>\n${entries}\n</dict>\n</plist>\n`);
}

function replacePictures(folder: string, picture: string): void {
  for (const name of readdirSync(folder)) {
    if (name.endsWith('.png')) copyFileSync(join(PICTURES, picture), join(folder, name));
  }
}
