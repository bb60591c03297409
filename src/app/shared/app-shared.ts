import { FailedComponent } from './failed/failed.component';
import { IconComponent } from './icon/icon.component';
import { PIPES } from './pipes/pipes';

/**
 * What most templates use. An array and not a module, so that a screen downloads only the pieces that it shows.
 */
export const AppSharedModule = [FailedComponent, IconComponent, ...PIPES] as const;
