import { platformName } from '../../../platform/device';

/** How tickets name the phone: 2 Android, 3 iOS; a browser has no code. */
export const platformCode = (): number | undefined => ({ android: 2, ios: 3, web: undefined })[platformName()];
