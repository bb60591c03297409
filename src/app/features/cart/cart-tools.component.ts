import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../core/overlay-controllers';
import { openHelpPage } from '../../core/util/help-page';
import { AppSharedModule } from '../../shared/app-shared';
import { openPickerSheet } from '../../shared/picker-sheet/picker-sheet.modal';
import { openCategoryFilter } from '../catalogue/shared/category-filter/cat-filter.component';
import { CartContent } from './cart-content.service';
import { isFiltered, STOCK_FILTERS, visibleTabs } from './cart-filters';
import { orderTip } from './rules/order-tip';

/** Bar above the cart lines: a tip about order discounts, "Select All", and the filters. */
@Component({
  selector: 'app-cart-tools',
  imports: [AppSharedModule],
  templateUrl: './cart-tools.component.html',
  styleUrl: './cart-tools.component.css',
})
export class CartToolsComponent {
  readonly content = inject(CartContent);

  private readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);

  get tip() {
    return this.content.statistic && orderTip(this.content.statistic);
  }

  /** Tabs that filter the lines, such as "Promotion Items". */
  get tabs() {
    const { statistic, filters, total } = this.content;
    return visibleTabs(statistic?.checkedProductQtyMap, filters, total);
  }

  get isFiltered(): boolean {
    return isFiltered(this.content.filters);
  }

  get checkedStockStatus(): string {
    return STOCK_FILTERS[this.content.filters.inStock ?? 0];
  }

  /** Lets the customer filter the lines by category. */
  async clickFilterCat(): Promise<void> {
    const { info, filters } = this.content;
    const category = await openCategoryFilter(this.modalCtrl, info?.catFilters, filters.category);
    if (category) this.content.applyFilters({ category });
  }

  /** Lets the customer filter the lines by stock status. */
  async selectStock(): Promise<void> {
    const { checkedStockStatus: checkedValue } = this;
    // the sheet covers 35 to 50 % of the screen
    const chosen = await openPickerSheet(this.modalCtrl, { dataList: STOCK_FILTERS, checkedValue }, 0.35, 0.5);
    if (chosen) this.content.applyFilters({ inStock: STOCK_FILTERS.indexOf(chosen) });
  }

  toFreightActivityHelpPage(): void {
    openHelpPage('shippingDiscount');
  }

  /** Opens the home page. */
  continueShopping(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }
}
