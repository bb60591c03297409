// Reads in the plugins' own sources what each demands of the native projects, and names what they don't get from us.
import assert from 'node:assert/strict';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { extname, join } from 'node:path';
import { test } from 'node:test';
import { TWITTER_CALLBACK_URL } from '../src/app/platform/app-events';
import { manifest, MIN_ANDROID_SDK } from './android';
import { buildSettings, capacitorConfig, entitlements, infoPlist, MIN_IOS, projectFiles } from './ios';

const facts = {
  appId: 'com.zorvani.app',
  appName: 'Zorvani',
  version: '1.0.0',
  build: 1,
  hosts: ['www.zorvani.test'],
  trial: false,
  social: {
    googleWebClientId: '1-web.apps.googleusercontent.com',
    googleIosClientId: '1-ios.apps.googleusercontent.com',
    facebookAppId: '1',
    facebookClientToken: '1',
  },
};

/** Everything that an iPhone's project gets: keys, their values and what our sources say. */
const given = {
  ios: [
    JSON.stringify([infoPlist(facts), entitlements(facts), projectFiles(facts), buildSettings(facts)]),
    ...projectFiles({ trial: true }).map(({ name }) => readFileSync(join('native/ios', name), 'utf8')),
  ].join('\n'),
  android: [
    manifest(facts).replace(/.*tools:node="remove".*/g, ''),
    readFileSync('native/android/MainActivity.java', 'utf8'),
  ].join('\n'),
};

/** What a call needs; without it an iPhone ends the app, or never answers. */
const IOS_CALLS: [call: RegExp, ...needs: string[]][] = [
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
  // the live picture has no sound
  'NSMicrophoneUsageDescription',
  // switched off in capacitor.config.json
  'com.apple.developer.applesignin',
  'handleAppleLoginIntent',
];

/** All texts of a folder that a compiler or a reader of the documents would see. */
function read(folder: string, ...kinds: string[]): string {
  if (!existsSync(folder)) return '';
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  return files
    .filter((file) => kinds.includes(extname(file)) && !/(^|[\\/])(tests?|androidTest)[\\/]/i.test(file))
    .map((file) => readFileSync(join(folder, file), 'utf8'))
    .join('\n');
}

const all = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map(([found, part]) => part ?? found);

function iosNeeds(plugin: string): string[] {
  const code = read(join(plugin, 'ios'), '.swift', '.m');
  return [
    ...IOS_CALLS.flatMap(([call, ...needs]) => (call.test(code) ? needs : [])),
    ...all(code, /NS\w+UsageDescription/g),
    // only the app's delegate can tell a plugin
    ...all(code, /\.capacitorDid\w+/g),
    // the plugins' own words on what the store wants to know
    ...all(read(plugin, '.md'), /required dictionary key is \[(\w+)\]/g),
    ...all(read(plugin, '.md'), /recommended reason is \[([\w.]+)\]/g),
  ];
}

function androidNeeds(plugin: string): string[] {
  const code = read(join(plugin, 'android'), '.java', '.kt');
  const own = read(join(plugin, 'android'), '.xml');
  return [
    ...all(code, /\bpermission\.[A-Z_]+\b/g).filter((permission) => !own.includes(`${permission}"`)),
    // only the app's activity hears how a sign-in went on
    ...all(code, /\bhandle\w+LoginIntent\b/g),
    // a plugin that takes the back button leaves none for the app
    ...all(code, /\bKEYCODE_BACK\b/g),
  ];
}

const { dependencies } = JSON.parse(readFileSync('package.json', 'utf8'));
const plugins = Object.keys(dependencies).filter(
  (name) => JSON.parse(readFileSync(`node_modules/${name}/package.json`, 'utf8')).capacitor,
);

for (const name of plugins) {
  void test(`${name} gets what it needs`, () => {
    const plugin = `node_modules/${name}`;
    const lacks = (platform: 'ios' | 'android', needs: string[]) =>
      needs.filter((need) => !NOT_USED.includes(need) && !given[platform].includes(need));
    const ios = lacks('ios', iosNeeds(plugin));
    const android = lacks('android', androidNeeds(plugin));

    const [lowestIos = 0] = all(read(plugin, '.swift'), /\.iOS\(\.v(\d+)\)/g);
    if (Number(lowestIos) > Number(MIN_IOS)) ios.push(`iOS ${lowestIos}`);
    const [lowestSdk = 0] = all(read(plugin, '.gradle'), /minSdkVersion\b.* (\d+)$/gm);
    if (Number(lowestSdk) > MIN_ANDROID_SDK) android.push(`minSdkVersion ${lowestSdk}`);

    const missing = [...ios.map((need) => `iPhone: ${need}`), ...android.map((need) => `Android: ${need}`)];
    assert.deepEqual([...new Set(missing)], []);
  });
}

void test("the way back from Twitter's page leads into the app", () => {
  const [scheme] = TWITTER_CALLBACK_URL.split(':');
  assert.ok(given.ios.includes(`"${scheme}"`) && given.android.includes(`"${scheme}"`));
});

void test('Android opens the app only in a web view for which it is built', () => {
  const { android, server } = JSON.parse(readFileSync('capacitor.config.json', 'utf8'));
  assert.match(readFileSync('.browserslistrc', 'utf8'), new RegExp(`^Chrome >= ${android.minWebViewVersion}$`, 'm'));
  assert.ok(existsSync(`src/${server.errorPath}`));
});

void test("an iPhone never shows the page for Android's old web views", () => {
  const common = { ...JSON.parse(readFileSync('capacitor.config.json', 'utf8')), packageClassList: [] };
  assert.ok(common.server.errorPath && !capacitorConfig(common, facts).server['errorPath']);
});
