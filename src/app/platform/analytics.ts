import { registerPlugin } from '@capacitor/core';
import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';

/** Registered here, since the package's own entry contains a browser version that this app doesn't need. */
export const analyticsPlugin = registerPlugin<FirebaseAnalyticsPlugin>('FirebaseAnalytics');
