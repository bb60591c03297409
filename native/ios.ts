import { cpSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { writeOrRemove } from './edit-file';
import { GOOGLE_PLUGINS, googleFile, type NativeAppConfig } from './native-app-config';
import { addToXcodeProject, type XcodeFile } from './xcode-project';

type Values = Record<string, unknown>;

interface CapacitorConfig extends Values {
  server: Values;
  packageClassList: string[];
}

/** Why the app asks for something, by the question and then by language. */
const questions = Object.entries<{ localizations: Record<string, { stringUnit: { value: string } }> }>(
  JSON.parse(readFileSync('native/ios/InfoPlist.xcstrings', 'utf8')).strings,
);
const languages = Object.keys(questions[0][1].localizations);

/** What `Info.plist` gets beside the project's own values. */
export function infoPlist({ appName, social }: Pick<NativeAppConfig, 'appName' | 'social'>): Values {
  const schemes = ['apptwitter'];
  if (social) schemes.push(`fb${social.facebookAppId}`, social.googleIosClientId.split('.').reverse().join('.'));
  return {
    // for whoever speaks none of the languages
    ...Object.fromEntries(questions.map(([key, { localizations }]) => [key, localizations['en'].stringUnit.value])),
    CFBundleLocalizations: languages,
    CFBundleURLTypes: [{ CFBundleURLSchemes: schemes }],
    // the app's pages don't turn dark at night, so the clock above them must not turn white
    UIUserInterfaceStyle: 'Light',
    ...(social && {
      FacebookAppID: social.facebookAppId,
      FacebookClientToken: social.facebookClientToken,
      FacebookDisplayName: appName,
      // it is there to sign in, not to watch
      FacebookAutoLogAppEventsEnabled: false,
      FacebookAdvertiserIDCollectionEnabled: false,
      LSApplicationQueriesSchemes: ['fbapi', 'fbauth', 'fbauth2'],
    }),
  };
}

/** What the system lets only this app do. The store turns "development" into "production" by itself. */
export function entitlements({ hosts, trial }: Pick<NativeAppConfig, 'hosts' | 'trial'>): Values {
  return {
    'com.apple.developer.associated-domains': hosts.map((host) => `applinks:${host}`),
    ...(!trial && { 'aps-environment': 'development' }),
  };
}

/** The lowest system on which the code runs that the build makes. */
export const [, MIN_IOS] = /^iOS >= ([\d.]+)$/m.exec(readFileSync('.browserslistrc', 'utf8'))!;

const GOOGLE = 'GoogleService-Info.plist';
const OURS: XcodeFile[] = [
  { name: 'PluginDelegate.swift', phase: 'Sources', type: 'sourcecode.swift' },
  { name: 'PrivacyInfo.xcprivacy', phase: 'Resources', type: 'text.xml' },
  { name: 'InfoPlist.xcstrings', phase: 'Resources', type: 'text.json.xcstrings' },
];

/** Files that come into the app. */
export const projectFiles = ({ trial }: Pick<NativeAppConfig, 'trial'>): XcodeFile[] =>
  trial ? OURS : [...OURS, { name: GOOGLE, phase: 'Resources', type: 'text.plist.xml' }];

/** How Xcode builds the app. */
export const buildSettings = ({
  version,
  build,
}: Pick<NativeAppConfig, 'version' | 'build'>): Record<string, string> => ({
  CODE_SIGN_ENTITLEMENTS: 'App/App.entitlements',
  CURRENT_PROJECT_VERSION: String(build),
  IPHONEOS_DEPLOYMENT_TARGET: MIN_IOS,
  MARKETING_VERSION: version,
  // without it the linker leaves out what analytics adds to the system's classes
  OTHER_LDFLAGS: '"$(inherited) -ObjC"',
});

/** What Capacitor is told there. */
export function capacitorConfig(common: CapacitorConfig, { trial }: Pick<NativeAppConfig, 'trial'>): CapacitorConfig {
  // the page for Android's old web views: an iPhone would show it whenever a page gives way to another
  const server = { ...common.server, errorPath: undefined };
  const plugins = common.packageClassList.filter((name) => !trial || !GOOGLE_PLUGINS.test(name));
  return { ...common, server, packageClassList: plugins };
}

export function completeIos(facts: NativeAppConfig): void {
  const app = 'ios/App/App';
  writeOrRemove(join(app, GOOGLE), googleFile(GOOGLE, facts));
  for (const { name } of OURS) cpSync(join('native/ios', name), join(app, name));

  for (const [picture, set] of [
    ['icon.png', 'AppIcon.appiconset'],
    ['splash.png', 'Splash.imageset'],
  ]) {
    const folder = join(app, 'Assets.xcassets', set);
    const places = readdirSync(folder).filter((name) => name.endsWith('.png'));
    for (const place of places) cpSync(join('native/ios', picture), join(folder, place));
  }

  // comes with Capacitor's own commands, which have called this one
  const plist: { parse(text: string): Values; build(values: Values): string } = createRequire(import.meta.url)('plist');
  const known = Object.entries(plist.parse(readFileSync(join(app, 'Info.plist'), 'utf8')));
  // an earlier run may have known of a sign-in that is gone
  const kept = Object.fromEntries(known.filter(([key]) => !/^(Facebook|LSApplicationQueries)/.test(key)));
  writeFileSync(join(app, 'Info.plist'), `${plist.build({ ...kept, ...infoPlist(facts) })}\n`);
  writeFileSync(join(app, 'App.entitlements'), `${plist.build(entitlements(facts))}\n`);

  addToXcodeProject('ios/App/App.xcodeproj/project.pbxproj', {
    files: projectFiles(facts),
    languages,
    settings: buildSettings(facts),
  });

  const file = join(app, 'capacitor.config.json');
  writeFileSync(
    file,
    `${JSON.stringify(capacitorConfig(JSON.parse(readFileSync(file, 'utf8')), facts), null, '\t')}\n`,
  );
}
