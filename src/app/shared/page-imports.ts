import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from './app-shared';
import { ZvHeaderComponent } from './header/zv-header.component';
import { NotificationComponent } from './notification/notification.component';

/** Imports of nearly every page. */
export const PAGE_IMPORTS = [AppSharedModule, IonContent, NotificationComponent, ZvHeaderComponent];
