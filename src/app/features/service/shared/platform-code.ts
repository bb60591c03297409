import { platformName } from '../../../platform/device';

/** Platform in requests about tickets. */
export const platformCode = (): number | undefined => ({ android: 2, ios: 3, web: undefined })[platformName()];
