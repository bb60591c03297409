import { IconComponent } from './icon/icon.component';
import { LoadErrorComponent } from './load-error/load-error.component';
import { PIPES } from './pipes/pipes';

/** Imports of nearly all templates. Other components are imported one by one, so that no screen downloads unused ones. */
export const AppSharedModule = [LoadErrorComponent, IconComponent, ...PIPES] as const;
