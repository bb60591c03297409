import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';

export type PlatformName = 'ios' | 'android' | 'web';

/** Returns the platform. "web" is a browser without the native shell. */
export function platformName(): PlatformName {
  return Capacitor.getPlatform() as PlatformName;
}

/** Whether the app runs inside its native shell. */
export function isNative(): boolean {
  return platformName() !== 'web';
}

/** Returns the version of the installed app, or undefined in a browser. */
export async function appVersion(): Promise<string | undefined> {
  return isNative() ? (await App.getInfo()).version : undefined;
}

/** Returns the model of the phone, or undefined in a browser. */
export async function deviceModel(): Promise<string | undefined> {
  return isNative() ? (await Device.getInfo()).model : undefined;
}
