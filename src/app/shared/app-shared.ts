import { IconComponent } from './icon/icon.component';
import { LoadErrorComponent } from './load-error/load-error.component';
import { PIPES } from './pipes/pipes';

/** An array and not a module, so that a screen downloads only the components that it shows. */
export const AppSharedModule = [LoadErrorComponent, IconComponent, ...PIPES] as const;
