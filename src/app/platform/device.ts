import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';

export type PlatformName = 'ios' | 'android' | 'web';

/** What the app runs on; "web" is a browser without the native shell. */
export function platformName(): PlatformName {
  return Capacitor.getPlatform() as PlatformName;
}

/** Whether the app runs inside its native shell. */
export function isNative(): boolean {
  return platformName() !== 'web';
}

/** Version of the installed app. A browser has none. */
export async function appVersion(): Promise<string | undefined> {
  return isNative() ? (await App.getInfo()).version : undefined;
}

/** Model of the phone. A browser has none. */
export async function deviceModel(): Promise<string | undefined> {
  return isNative() ? (await Device.getInfo()).model : undefined;
}
