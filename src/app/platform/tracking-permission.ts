import { AppTrackingTransparency } from 'capacitor-plugin-app-tracking-transparency';

/** Asks iPhone users whether the app may track them. iOS asks only once and remembers the decision. */
export function askTrackingPermission(): void {
  AppTrackingTransparency.requestPermission().catch(() => undefined);
}
