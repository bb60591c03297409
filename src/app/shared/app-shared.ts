import { IconComponent } from './icon/icon.component';

/**
 * What most templates use. An array and not a module, so that a screen downloads only the pieces that it shows.
 */
export const AppSharedModule = [IconComponent] as const;
