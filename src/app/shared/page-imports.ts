import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from './app-shared';
import { ZvHeaderComponent } from './header/zv-header.component';
import { NotificationComponent } from './notification/notification.component';

export const PAGE_IMPORTS = [AppSharedModule, IonContent, NotificationComponent, ZvHeaderComponent];
