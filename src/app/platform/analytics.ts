import { registerPlugin } from '@capacitor/core';
import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';

/** Registered here, because the package's own entry would bring a browser version that nobody uses. */
export const analyticsPlugin = registerPlugin<FirebaseAnalyticsPlugin>('FirebaseAnalytics');
