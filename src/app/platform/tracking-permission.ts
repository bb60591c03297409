import { AppTrackingTransparency } from 'capacitor-plugin-app-tracking-transparency';

/** Asks an iPhone's owner whether the app may track; the phone asks only once and keeps the answer itself. */
export function askTrackingPermission(): void {
  AppTrackingTransparency.requestPermission().catch(() => undefined);
}
