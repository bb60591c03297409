import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { map } from 'rxjs';
import { BrowsingHistoryEntry } from '../../core/records/account-lists';
import { AccountRest } from '../../core/rest/account-rest';
import { CustomerRest } from '../../core/rest/customer-rest';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { BasePage } from '../../shared/base/base-page';
import { readPage } from '../../shared/list-pager';
import { Mutation, wasNotRefused } from '../../shared/mutation';
import { notifyViewedProductsDeleted } from '../../shared/on-viewed-products-deleted';
import { SelectionFootComponent } from '../../shared/ticks/row-checkbox.component';
import { RowSelection } from '../../shared/ticks/row-selection';
import { ProductActions } from '../catalogue/shared/product-actions.service';
import { ITEM_LIST_PAGE } from '../catalogue/shared/products/item-list-page';
import { ProductPager } from '../catalogue/shared/products/product-pager';
import { ProductsComponent } from '../catalogue/shared/products/products.component';
import { RowPartDirective } from '../catalogue/shared/products/row-part.directive';

/** Recently viewed products, grouped by day. */
@Component({
  selector: 'app-history-browsing',
  imports: [...ITEM_LIST_PAGE, ProductsComponent, RowPartDirective, SelectionFootComponent],
  templateUrl: './history-browsing.page.html',
  styleUrl: './history-browsing.page.css',
})
export class HistoryBrowsingPage extends BasePage {
  /** Whether products can be selected to delete them. */
  isEdit = false;
  readonly pager = new ProductPager(
    (page) => {
      const { customerId, currencyId } = this.clientInfo;
      return this.accountRest.historyBrowsing(page, customerId, currencyId).pipe(map(readPage.fromPageData));
    },
    {},
    ({ browsing: day, productId }: BrowsingHistoryEntry) => `${day} ${productId}`,
  );
  readonly selection = new RowSelection(this.pager);
  readonly deleting = new Mutation();
  /** Returns the heading of a row: its day, in the shop's time zone. */
  readonly dayOf = ({ browsing: day }: BrowsingHistoryEntry) => (day ? `${day}, PT` : '');

  /** Where the customer came from, for tracking. */
  private readonly position =
    Number(inject(ActivatedRoute).snapshot.queryParamMap.get('position')) || TrackPosition.RecentlyViewedMA;
  private readonly accountRest = inject(AccountRest);
  private readonly customerRest = inject(CustomerRest);
  private readonly productActions = inject(ProductActions);

  /** Reloads the list, because products that were viewed meanwhile are at its top now. */
  ionViewWillEnter(): void {
    if (this.pager.page || this.pager.error) this.pager.reload('refresh');
  }

  /** Opens the product, and tracks the tap. */
  toProductDetail({ info }: BrowsingHistoryEntry): void {
    const { position } = this;
    const { customerId } = this.clientInfo;
    AppTracker.uploadTrackInfo({ customerId, productId: info.base.id, position, type: TrackType.Click });
    this.productActions.open(info, position);
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  /** Deletes the selected products from the history and all lists of viewed products, without a confirmation. */
  delectHis(): void {
    const ids = this.selection.selectedRows.map(({ productId }) => productId);
    this.deleting.run(this.customerRest.delBrowsingHistoryByPid(ids), {
      isSuccess: wasNotRefused,
      ...this.pager.deletionOptions(
        ({ productId }) => ids.includes(productId),
        () => notifyViewedProductsDeleted(ids),
      ),
    });
  }
}

/** Routes of the page. */
export const HistoryBrowsingPageModule: Routes = [{ path: '', component: HistoryBrowsingPage }];
