import { existsSync, readFileSync } from 'node:fs';
import { readShopSettings } from '../scripts/settings';
import type { SocialSignInIds } from '../src/app/platform/social-sign-in';

/** Values of the app and its shop that the native projects contain. */
export interface NativeAppConfig {
  appId: string;
  appName: string;
  version: string;
  /** Build number. The app stores only accept one that is higher than the last. */
  build: number;
  /** Hosts of the shop's web site. Links to them open in the app. */
  hosts: string[];
  /** Scheme of links that only this app opens, such as "zorvani" for zorvani://sale. */
  linkScheme?: string;
  social?: SocialSignInIds;
  /** Whether this is a trial build without push messages and analytics, which needs no configuration file from Google. */
  trial: boolean;
}

const readJson = (file: string) => JSON.parse(readFileSync(file, 'utf8'));

export function readNativeAppConfig(): NativeAppConfig {
  const settings = readShopSettings();
  if (!settings) throw new Error('settings.json is missing: copy settings.example.json and fill in your shop.');
  if (!/^https:/i.test(settings.serverUrl))
    throw new Error('serverUrl in settings.json must begin with "https://": phones block all other requests.');
  const { trial = false, linkScheme } = readJson('settings.json');
  const { socialSignIn: social, webDomain, webSites } = settings;
  if (social) checkSocialSignIn(social);
  const { appId, appName } = readJson('capacitor.config.json');
  const { version } = readJson('package.json');
  const hosts = [...new Set([webDomain, ...Object.values(webSites).map((site) => new URL(site).hostname)])];
  return { appId, appName, version, build: buildNumber(version), hosts, linkScheme, social, trial };
}

/** Converts a version to a build number: 1.2.3 to 1002003. */
export function buildNumber(version: string): number {
  const [, ...parts] = /^(\d{1,3})\.(\d{1,3})\.(\d{1,3})$/.exec(version) ?? [];
  if (!parts.length)
    throw new Error(`The version in package.json is ${version}, but the app stores need one like 1.2.3.`);
  return parts.reduce((number, part) => number * 1000 + Number(part), 0);
}

const GOOGLE_CLIENT_ID = /^[\w-]+\.apps\.googleusercontent\.com$/;
const PATTERNS: Record<keyof SocialSignInIds, RegExp> = {
  googleWebClientId: GOOGLE_CLIENT_ID,
  googleIosClientId: GOOGLE_CLIENT_ID,
  facebookAppId: /^\d+$/,
  facebookClientToken: /^[\da-f]{32}$/i,
};

function checkSocialSignIn(social: SocialSignInIds): void {
  const invalid = Object.entries(PATTERNS).filter(
    ([name, pattern]) => !pattern.test(social[name as keyof SocialSignInIds]),
  );
  if (!invalid.length) return;
  const names = invalid.map(([name]) => name).join(', ');
  throw new Error(`socialSignIn in settings.json has no valid ${names}. Fill it in, or remove socialSignIn.`);
}

/** Returns the content of Google's configuration file, or undefined for a trial build. Throws an error if the file is missing. */
export function googleFile(name: string, { appId, trial }: NativeAppConfig): string | undefined {
  if (trial) return undefined;
  if (!existsSync(name)) {
    throw new Error(
      `${name} is missing. Push messages and analytics need it.\n` +
        `Download it from your project's settings at console.firebase.google.com, for the app ${appId}, and put it beside\n` +
        `settings.json. To try the app without push messages and analytics, add "trial": true to settings.json.`,
    );
  }
  const content = readFileSync(name, 'utf8');
  if (!content.includes(appId))
    throw new Error(`${name} doesn't belong to the app ${appId}. Download the file for this app.`);
  return content;
}

/** Plugins to leave out of a trial build: without the configuration file, Android would end the app when it requests push messages. */
export const GOOGLE_PLUGINS = /PushNotificationsPlugin|FirebaseAnalyticsPlugin/;
