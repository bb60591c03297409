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

/** The ways to everything that belongs to the customer, with how much of it there is. */
@Component({
  selector: 'app-account-links',
  imports: [AppSharedModule, NgTemplateOutlet, TileNameComponent],
  templateUrl: './account-links.component.html',
  styleUrl: './account-links.component.css',
})
export class AccountLinksComponent {
  /** Absent until the shop has answered: the ways are there before. */
  @Input() info?: AccountHomeInfo;

  readonly shortcuts = SHORTCUTS;
  readonly orderTiles = ORDER_TILES;

  private readonly navCtrl = inject(NavController);

  get features(): AccountLink[] {
    return FEATURES.filter(({ isOffered }) => !isOffered || (this.info && isOffered(this.info)));
  }

  /** Russian counts points in another form than it names them in. */
  labelOf({ label }: AccountLink): string {
    return (label === 'points' && ClientInfo.instance.lang === 'ru' ? 'Баллы' : label).zvtranslate();
  }

  badgeOf({ badge }: AccountLink): string | undefined {
    return this.info && badge?.(this.info);
  }

  open({ path, params, help }: AccountLink): void {
    if (help) openHelpPage(help);
    if (!path) return;
    openPage(this.navCtrl, path, params);
    if (params?.['orderStatus'] === OrderStatus.Review) this.toReviewOrderList();
  }

  viewAll(): void {
    openPage(this.navCtrl, 'order-list', { orderStatus: OrderStatus.All });
  }

  /** The invitation has been followed; the next answer may bring it again. */
  private toReviewOrderList(): void {
    if (this.info?.orderQty) this.info.orderQty.Review = 0;
  }
}
