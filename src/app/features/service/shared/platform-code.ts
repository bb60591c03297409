import { platformName } from '../../../platform/device';

/** Platform in requests about tickets. Undefined for browsers. */
export const platformCode = (): number | undefined => ({ android: 2, ios: 3, web: undefined })[platformName()];
