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

/** Reasons that iOS shows when the app requests a permission, by `Info.plist` key and language. */
const permissionTexts = Object.entries<{ localizations: Record<string, { stringUnit: { value: string } }> }>(
  JSON.parse(readFileSync('native/ios/InfoPlist.xcstrings', 'utf8')).strings,
);
const languages = Object.keys(permissionTexts[0][1].localizations);

export function infoPlist({
  appName,
  linkScheme,
  social,
}: Pick<NativeAppConfig, 'appName' | 'linkScheme' | 'social'>): Values {
  const schemes = ['apptwitter'];
  if (linkScheme) schemes.push(linkScheme);
  if (social) schemes.push(`fb${social.facebookAppId}`, social.googleIosClientId.split('.').reverse().join('.'));
  return {
    // English texts for all other languages
    ...Object.fromEntries(
      permissionTexts.map(([key, { localizations }]) => [key, localizations['en'].stringUnit.value]),
    ),
    CFBundleLocalizations: languages,
    CFBundleURLTypes: [{ CFBundleURLSchemes: schemes }],
    // the app has no dark mode, so the text of the status bar must stay dark
    UIUserInterfaceStyle: 'Light',
    ...(social && {
      FacebookAppID: social.facebookAppId,
      FacebookClientToken: social.facebookClientToken,
      FacebookDisplayName: appName,
      // Facebook is only used for the sign-in, not for tracking
      FacebookAutoLogAppEventsEnabled: false,
      FacebookAdvertiserIDCollectionEnabled: false,
      LSApplicationQueriesSchemes: ['fbapi', 'fbauth', 'fbauth2'],
    }),
  };
}

/** Returns the entitlements of the app. For the store, Xcode replaces "development" by "production". */
export function entitlements({ hosts, trial }: Pick<NativeAppConfig, 'hosts' | 'trial'>): Values {
  return {
    'com.apple.developer.associated-domains': hosts.map((host) => `applinks:${host}`),
    ...(!trial && { 'aps-environment': 'development' }),
  };
}

/** Lowest version of iOS that the build supports. */
export const [, MIN_IOS] = /^iOS >= ([\d.]+)$/m.exec(readFileSync('.browserslistrc', 'utf8'))!;

const GOOGLE = 'GoogleService-Info.plist';
const OUR_FILES: XcodeFile[] = [
  { name: 'PluginDelegate.swift', phase: 'Sources', type: 'sourcecode.swift' },
  { name: 'PrivacyInfo.xcprivacy', phase: 'Resources', type: 'text.xml' },
  { name: 'InfoPlist.xcstrings', phase: 'Resources', type: 'text.json.xcstrings' },
];

export const projectFiles = ({ trial }: Pick<NativeAppConfig, 'trial'>): XcodeFile[] =>
  trial ? OUR_FILES : [...OUR_FILES, { name: GOOGLE, phase: 'Resources', type: 'text.plist.xml' }];

export const buildSettings = ({
  version,
  build,
}: Pick<NativeAppConfig, 'version' | 'build'>): Record<string, string> => ({
  CODE_SIGN_ENTITLEMENTS: 'App/App.entitlements',
  CURRENT_PROJECT_VERSION: String(build),
  IPHONEOS_DEPLOYMENT_TARGET: MIN_IOS,
  MARKETING_VERSION: version,
  // otherwise the linker removes the methods that the analytics library adds to system classes
  OTHER_LDFLAGS: '"$(inherited) -ObjC"',
});

export function capacitorConfig(
  commonConfig: CapacitorConfig,
  { trial }: Pick<NativeAppConfig, 'trial'>,
): CapacitorConfig {
  // The error page is only for old web views of Android. iOS would show it whenever a navigation is cancelled by another one.
  const server = { ...commonConfig.server, errorPath: undefined };
  const plugins = commonConfig.packageClassList.filter((name) => !trial || !GOOGLE_PLUGINS.test(name));
  return { ...commonConfig, server, packageClassList: plugins };
}

export function completeIos(config: NativeAppConfig): void {
  const app = 'ios/App/App';
  writeOrRemove(join(app, GOOGLE), googleFile(GOOGLE, config));
  for (const { name } of OUR_FILES) cpSync(join('native/ios', name), join(app, name));

  for (const [picture, set] of [
    ['icon.png', 'AppIcon.appiconset'],
    ['splash.png', 'Splash.imageset'],
  ]) {
    const folder = join(app, 'Assets.xcassets', set);
    const targets = readdirSync(folder).filter((name) => name.endsWith('.png'));
    for (const target of targets) cpSync(join('native/ios', picture), join(folder, target));
  }

  // a dependency of Capacitor's command line, which runs this script
  const plist: { parse(text: string): Values; build(values: Values): string } = createRequire(import.meta.url)('plist');
  const oldValues = Object.entries(plist.parse(readFileSync(join(app, 'Info.plist'), 'utf8')));
  // an earlier run may have added values for a Facebook sign-in that was removed from the settings since
  const keptValues = Object.fromEntries(oldValues.filter(([key]) => !/^(Facebook|LSApplicationQueries)/.test(key)));
  writeFileSync(join(app, 'Info.plist'), `${plist.build({ ...keptValues, ...infoPlist(config) })}\n`);
  writeFileSync(join(app, 'App.entitlements'), `${plist.build(entitlements(config))}\n`);

  addToXcodeProject('ios/App/App.xcodeproj/project.pbxproj', {
    files: projectFiles(config),
    languages,
    settings: buildSettings(config),
  });

  const file = join(app, 'capacitor.config.json');
  writeFileSync(
    file,
    `${JSON.stringify(capacitorConfig(JSON.parse(readFileSync(file, 'utf8')), config), null, '\t')}\n`,
  );
}
