import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from './app-shared';
import { ZvHeaderComponent } from './header/zv-header.component';
import { NotificationComponent } from './notification/notification.component';

/** Imports of nearly every page: header, content, notices of the shop, and the usual components and pipes. */
export const PAGE_IMPORTS = [AppSharedModule, IonContent, NotificationComponent, ZvHeaderComponent];
