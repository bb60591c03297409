import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from './app-shared';
import { ZvHeaderComponent } from './header/zv-header.component';
import { NotificationComponent } from './notification/notification.component';

/** What every page is made of: the bar, the content, the shop's notices, and the pieces of most templates. */
export const PAGE_IMPORTS = [AppSharedModule, IonContent, NotificationComponent, ZvHeaderComponent];
