import { platformName } from '../../../platform/device';

/** Returns the platform code for requests about tickets. */
export const platformCode = (): number | undefined => ({ android: 2, ios: 3, web: undefined })[platformName()];
