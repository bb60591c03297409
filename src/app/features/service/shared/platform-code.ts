import { platformName } from '../../../platform/device';

/** Returns the platform code for ticket requests: 2 for Android, 3 for iOS, undefined for browsers. */
export const platformCode = (): number | undefined => ({ android: 2, ios: 3, web: undefined })[platformName()];
