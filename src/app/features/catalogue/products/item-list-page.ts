import { IonContent } from '@ionic/angular/ion-content';
import { AppSharedModule } from '../../../shared/app-shared';
import { ZvHeaderComponent } from '../../../shared/header/zv-header.component';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { ProductListAccountComponent } from '../product-list-account/product-list-account.component';
import { ItemQueryComponent } from './item-query.component';

/** What a page with one of the customer's own lists is made of. */
export const ITEM_LIST_PAGE = [
  AppSharedModule,
  IonContent,
  ItemQueryComponent,
  NotificationComponent,
  ProductListAccountComponent,
  ZvHeaderComponent,
];
