// Finds out from the sources of each plugin what it needs in the native projects, and checks that our files provide it.
import assert from 'node:assert/strict';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { extname, join } from 'node:path';
import { test } from 'node:test';
import { TWITTER_CALLBACK_URL } from '../src/app/platform/app-events';
import { manifest, MIN_ANDROID_SDK } from './android';
import { buildSettings, capacitorConfig, entitlements, infoPlist, MIN_IOS, projectFiles } from './ios';

const config = {
  appId: 'com.zorvani.app',
  appName: 'Zorvani',
  version: '1.0.0',
  build: 1,
  hosts: ['www.zorvani.test'],
  linkScheme: 'zorvani',
  trial: false,
  social: {
    googleWebClientId: '1-web.apps.googleusercontent.com',
    googleIosClientId: '1-ios.apps.googleusercontent.com',
    facebookAppId: '1',
    facebookClientToken: '1',
  },
};

/** Everything that we add to the native projects, as text: keys, values and sources. */
const provided = {
  ios: [
    JSON.stringify([infoPlist(config), entitlements(config), projectFiles(config), buildSettings(config)]),
    ...projectFiles({ trial: true }).map(({ name }) => readFileSync(join('native/ios', name), 'utf8')),
  ].join('\n'),
  android: [
    manifest(config).replace(/.*tools:node="remove".*/g, ''),
    readFileSync('native/android/MainActivity.java', 'utf8'),
  ].join('\n'),
};

/** What iOS requires for a call. Without it, iOS ends the app or never calls back. */
const IOS_CALLS: [call: RegExp, ...requirements: string[]][] = [
  [/requestTrackingAuthorization/, 'NSUserTrackingUsageDescription'],
  [/AVCaptureDevice/, 'NSCameraUsageDescription'],
  [/AVMediaType\.audio|for: \.audio/, 'NSMicrophoneUsageDescription'],
  [/PHPhotoLibrary/, 'NSPhotoLibraryUsageDescription'],
  [/CLLocationManager/, 'NSLocationWhenInUseUsageDescription'],
  [/CNContactStore/, 'NSContactsUsageDescription'],
  [/EKEventStore/, 'NSCalendarsFullAccessUsageDescription'],
  [/LAContext/, 'NSFaceIDUsageDescription'],
  [/CBCentralManager/, 'NSBluetoothAlwaysUsageDescription'],
  [/CMMotion|CMPedometer/, 'NSMotionUsageDescription'],
  [/SFSpeechRecognizer/, 'NSSpeechRecognitionUsageDescription'],
  [/registerForRemoteNotifications/, 'aps-environment'],
  [/notificationRouter/, 'UNUserNotificationCenter.current().delegate'],
  [/ASAuthorizationAppleIDProvider/, 'com.apple.developer.applesignin'],
  [/GIDSignIn/, 'com.googleusercontent.apps.1-ios'],
  [/FBSDKLoginKit/, '"fb1"', '"FacebookAppID":', 'FacebookClientToken', 'FacebookDisplayName', 'import FBSDKCoreKit'],
  [/FirebaseApp\.configure/, 'GoogleService-Info.plist', '-ObjC'],
  [/UserDefaults\./, 'NSPrivacyAccessedAPICategoryUserDefaults'],
  [/attributesOfItem|modificationDate/, 'NSPrivacyAccessedAPICategoryFileTimestamp'],
  [/systemFreeSize|volumeAvailableCapacity/, 'NSPrivacyAccessedAPICategoryDiskSpace'],
  [/systemUptime/, 'NSPrivacyAccessedAPICategorySystemBootTime'],
];

const NOT_USED = [
  // the camera preview records no sound
  'NSMicrophoneUsageDescription',
  // disabled in capacitor.config.json
  'com.apple.developer.applesignin',
  'handleAppleLoginIntent',
];

/** Returns the text of all files in a folder with these extensions, without tests. */
function readAll(folder: string, ...kinds: string[]): string {
  if (!existsSync(folder)) return '';
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  return files
    .filter((file) => kinds.includes(extname(file)) && !/(^|[\\/])(tests?|androidTest)[\\/]/i.test(file))
    .map((file) => readFileSync(join(folder, file), 'utf8'))
    .join('\n');
}

const findAll = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map(([found, part]) => part ?? found);

function iosRequirements(plugin: string): string[] {
  const code = readAll(join(plugin, 'ios'), '.swift', '.m');
  return [
    ...IOS_CALLS.flatMap(([call, ...requirements]) => (call.test(code) ? requirements : [])),
    ...findAll(code, /NS\w+UsageDescription/g),
    // events that only the app delegate can send to a plugin
    ...findAll(code, /\.capacitorDid\w+/g),
    // entries for the privacy manifest, from the README of the plugin
    ...findAll(readAll(plugin, '.md'), /required dictionary key is \[(\w+)\]/g),
    ...findAll(readAll(plugin, '.md'), /recommended reason is \[([\w.]+)\]/g),
  ];
}

function androidRequirements(plugin: string): string[] {
  const code = readAll(join(plugin, 'android'), '.java', '.kt');
  const ownManifest = readAll(join(plugin, 'android'), '.xml');
  return [
    ...findAll(code, /\bpermission\.[A-Z_]+\b/g).filter((permission) => !ownManifest.includes(`${permission}"`)),
    // only the main activity receives the result of a sign-in
    ...findAll(code, /\bhandle\w+LoginIntent\b/g),
    // if a plugin handles the back button, the main activity has to pass it to the app
    ...findAll(code, /\bKEYCODE_BACK\b/g),
  ];
}

const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8'));
const plugins = Object.keys(dependencies).filter(
  (name) => JSON.parse(readFileSync(`node_modules/${name}/package.json`, 'utf8')).capacitor,
);

for (const name of plugins) {
  void test(`the native projects contain everything that ${name} needs`, () => {
    const plugin = `node_modules/${name}`;
    const findMissing = (platform: 'ios' | 'android', requirements: string[]) =>
      requirements.filter(
        (requirement) => !NOT_USED.includes(requirement) && !provided[platform].includes(requirement),
      );
    const ios = findMissing('ios', iosRequirements(plugin));
    const android = findMissing('android', androidRequirements(plugin));

    const [lowestIos = 0] = findAll(readAll(plugin, '.swift'), /\.iOS\(\.v(\d+)\)/g);
    if (Number(lowestIos) > Number(MIN_IOS)) ios.push(`iOS ${lowestIos}`);
    const [lowestSdk = 0] = findAll(readAll(plugin, '.gradle'), /minSdkVersion\b.* (\d+)$/gm);
    if (Number(lowestSdk) > MIN_ANDROID_SDK) android.push(`minSdkVersion ${lowestSdk}`);

    const missing = [
      ...ios.map((requirement) => `iPhone: ${requirement}`),
      ...android.map((requirement) => `Android: ${requirement}`),
    ];
    assert.deepEqual([...new Set(missing)], []);
  });
}

void test("the link by which Twitter's sign-in page returns and the shop's own links open the app on both platforms", () => {
  for (const scheme of [TWITTER_CALLBACK_URL.split(':')[0], config.linkScheme])
    assert.ok(provided.ios.includes(`"${scheme}"`) && provided.android.includes(`"${scheme}"`));
});

void test('the minimum web view of Android is the oldest Chrome that the build supports, and the error page exists', () => {
  const { android, server } = JSON.parse(readFileSync('capacitor.config.json', 'utf8'));
  assert.match(readFileSync('.browserslistrc', 'utf8'), new RegExp(`^Chrome >= ${android.minWebViewVersion}$`, 'm'));
  assert.ok(existsSync(`src/${server.errorPath}`));
});

void test('the iOS configuration has no error page, which is only for old web views of Android', () => {
  const common = { ...JSON.parse(readFileSync('capacitor.config.json', 'utf8')), packageClassList: [] };
  assert.ok(common.server.errorPath && !capacitorConfig(common, config).server['errorPath']);
});
