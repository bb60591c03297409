import { existsSync, readFileSync } from 'node:fs';
import { readShopSettings } from '../scripts/settings';
import type { SocialSignInIds } from '../src/app/platform/social-sign-in';

/** What the native projects need to know of the app and its shop. */
export interface NativeAppConfig {
  appId: string;
  appName: string;
  /** As the stores show it. */
  version: string;
  /** The stores take an app only with a higher one than the last. */
  build: number;
  /** The shop's web site, whose links open in the app. */
  hosts: string[];
  social?: SocialSignInIds;
  /** A build to try out, without push messages and analytics: it needs no file of Google's. */
  trial: boolean;
}

const read = (file: string) => JSON.parse(readFileSync(file, 'utf8'));

export function readNativeAppConfig(): NativeAppConfig {
  const settings = readShopSettings();
  if (!settings) throw new Error('settings.json is missing: copy settings.example.json and fill in your shop.');
  const { webDomain, trial = false } = read('settings.json');
  if (!webDomain) throw new Error('settings.json names no webDomain: the links of which web site open in the app?');
  const { socialSignIn: social, webSites } = settings;
  if (social) check(social);
  const { appId, appName } = read('capacitor.config.json');
  const { version } = read('package.json');
  const hosts = [...new Set([webDomain, ...Object.values(webSites).map((site) => new URL(site).hostname)])];
  return { appId, appName, version, build: buildNumber(version), hosts, social, trial };
}

/** 1.2.3 becomes 1002003. */
export function buildNumber(version: string): number {
  const [, ...parts] = /^(\d{1,3})\.(\d{1,3})\.(\d{1,3})$/.exec(version) ?? [];
  if (!parts.length) throw new Error(`The version in package.json is ${version}; the stores want one like 1.2.3.`);
  return parts.reduce((number, part) => number * 1000 + Number(part), 0);
}

const google = /^[\w-]+\.apps\.googleusercontent\.com$/;
const forms: Record<keyof SocialSignInIds, RegExp> = {
  googleWebClientId: google,
  googleIosClientId: google,
  facebookAppId: /^\d+$/,
  facebookClientToken: /^[\da-f]{32}$/i,
};

function check(social: SocialSignInIds): void {
  const wrong = Object.entries(forms).filter(([name, form]) => !form.test(social[name as keyof SocialSignInIds]));
  if (!wrong.length) return;
  const names = wrong.map(([name]) => name).join(', ');
  throw new Error(`socialSignIn in settings.json lacks ${names}: fill it in, or leave socialSignIn out.`);
}

/** The file with which Google knows the app; none for a trial. */
export function googleFile(name: string, { appId, trial }: NativeAppConfig): string | undefined {
  if (trial) return undefined;
  if (!existsSync(name)) {
    throw new Error(
      `${name} is missing: without it no push message and no figure of analytics arrives.\n` +
        `Get it in your project's settings at console.firebase.google.com, for the app ${appId}, and put it beside\n` +
        `settings.json. To try the app without both, write "trial": true into settings.json.`,
    );
  }
  const content = readFileSync(name, 'utf8');
  if (!content.includes(appId)) throw new Error(`${name} is for another app than ${appId}: get the one for this app.`);
  return content;
}

/** A trial must not even ask for push messages: Android would end the app. */
export const GOOGLE_PLUGINS = /PushNotificationsPlugin|FirebaseAnalyticsPlugin/;
