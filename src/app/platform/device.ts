import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';

export type PlatformName = 'ios' | 'android' | 'web';

export function platformName(): PlatformName {
  return Capacitor.getPlatform() as PlatformName;
}

export function isNative(): boolean {
  return platformName() !== 'web';
}

/** Undefined in a browser. */
export async function appVersion(): Promise<string | undefined> {
  return isNative() ? (await App.getInfo()).version : undefined;
}

/** Undefined in a browser. */
export async function deviceModel(): Promise<string | undefined> {
  return isNative() ? (await Device.getInfo()).model : undefined;
}
