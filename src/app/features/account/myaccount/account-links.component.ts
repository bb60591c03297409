import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AccountHomeInfo } from '../../../core/records/account-home';
import { OrderStatus } from '../../../core/records/order-status';
import { ClientInfo } from '../../../core/session/client-info';
import { openHelpPage } from '../../../core/util/help-page';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { TileNameComponent } from '../../../shared/tile-name/tile-name.component';
import { AccountLink, FEATURES, ORDER_TILES, SHORTCUTS } from './account-links';

/** Links to the customer's orders, coupons and the like, with badges for their numbers. */
@Component({
  selector: 'app-account-links',
  imports: [AppSharedModule, NgTemplateOutlet, TileNameComponent],
  templateUrl: './account-links.component.html',
  styleUrl: './account-links.component.css',
})
export class AccountLinksComponent {
  /** Undefined until loaded. */
  @Input() info?: AccountHomeInfo;

  readonly shortcuts = SHORTCUTS;
  readonly orderTiles = ORDER_TILES;

  private readonly navCtrl = inject(NavController);

  get features(): AccountLink[] {
    return FEATURES.filter(({ isOffered }) => !isOffered || (this.info && isOffered(this.info)));
  }

  /** Returns the translated label. The Russian dictionary has "points" only in the form that follows a number. */
  labelOf({ label }: AccountLink): string {
    return (label === 'points' && ClientInfo.instance.lang === 'ru' ? 'Баллы' : label).zvtranslate();
  }

  badgeOf({ badge }: AccountLink): string | undefined {
    return this.info && badge?.(this.info);
  }

  /** Opens the page or help page of a link. For "Awaiting Review", also hides the badge. */
  openLink({ path, params, help }: AccountLink): void {
    if (help) openHelpPage(help);
    if (!path) return;
    openPage(this.navCtrl, path, params);
    if (params?.['orderStatus'] === OrderStatus.Review) this.toReviewOrderList();
  }

  viewAll(): void {
    openPage(this.navCtrl, 'order-list', { orderStatus: OrderStatus.All });
  }

  /** Hides the badge of "Awaiting Review" until the next response. */
  private toReviewOrderList(): void {
    if (this.info?.orderQty) this.info.orderQty.Review = 0;
  }
}
