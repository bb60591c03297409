import { Component, inject, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { map } from 'rxjs';
import { CustomerShippingDiscount } from '../../../core/records/account-lists';
import { FreightType } from '../../../core/records/product-detail';
import { AccountRest } from '../../../core/rest/account-rest';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { ListPager } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { discountTitle } from '../shared/shipping-discount';
import { conditionsOf } from './shipping-discount';

@Component({
  selector: 'app-shipping-discount-only-for-you',
  imports: PAGE_IMPORTS,
  templateUrl: './shipping-discount-only-for-you.page.html',
  styleUrl: './shipping-discount-only-for-you.page.css',
})
export class ShippingDiscountOnlyForYouPage extends BasePage implements OnInit {
  readonly title = discountTitle;
  readonly conditions = conditionsOf;
  /** The server sends all discounts at once. */
  readonly pager = new ListPager(() =>
    this.accountRest.shippingDiscountOnlyForYou().pipe(map((rows) => ({ rows, isLast: true }))),
  );

  private readonly accountRest = inject(AccountRest);

  constructor() {
    super();
    this.onSessionChange(() => this.pager.reload('session-changed'));
  }

  ngOnInit(): void {
    this.pager.next();
  }

  /** Whether to mention the extra discount for VIPs. The title of a VIP discount already contains the percentage. */
  hasVipExtra({ freightType, vipRatingId, vipRebate }: CustomerShippingDiscount): boolean {
    return freightType !== FreightType.Vip && !!vipRatingId && !!vipRebate;
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  toVipInfo(): void {
    openPage(this.navCtrl, '/vip-user-info');
  }
}

/** Routes of the page. */
export const ShippingDiscountOnlyForYouPageModule: Routes = [{ path: '', component: ShippingDiscountOnlyForYouPage }];
