import { registerPlugin } from '@capacitor/core';
import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';

/** The package's own entry contains a browser version that this app doesn't need. */
export const analyticsPlugin = registerPlugin<FirebaseAnalyticsPlugin>('FirebaseAnalytics');
