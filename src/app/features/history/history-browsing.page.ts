import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { map } from 'rxjs';
import { BrowsingHistoryEntry } from '../../core/records/account-lists';
import { AccountRest } from '../../core/rest/account-rest';
import { CustomerRest } from '../../core/rest/customer-rest';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { BasePage } from '../../shared/base/base-page';
import { Change, wasNotRefused } from '../../shared/change';
import { forget } from '../../shared/forgotten';
import { readPage } from '../../shared/list-pager';
import { TicksFootComponent } from '../../shared/ticks/tick.component';
import { Ticks } from '../../shared/ticks/ticks';
import { ProductActions } from '../catalogue/pieces/product-actions.service';
import { ITEM_LIST_PAGE } from '../catalogue/pieces/products/item-list-page';
import { ProductPager } from '../catalogue/pieces/products/product-pager';
import { ProductsComponent } from '../catalogue/pieces/products/products.component';
import { RowPartDirective } from '../catalogue/pieces/products/row-part.directive';

/** What the customer has looked at, day by day. */
@Component({
  selector: 'app-history-browsing',
  imports: [...ITEM_LIST_PAGE, ProductsComponent, RowPartDirective, TicksFootComponent],
  templateUrl: './history-browsing.page.html',
  styleUrl: './history-browsing.page.css',
})
export class HistoryBrowsingPage extends BasePage {
  /** The rows have boxes, and the foot deletes the ticked ones. */
  isDeleting = false;
  readonly pager = new ProductPager(
    (page) => {
      const { customerId, currencyId } = this.clientInfo;
      return this.accountRest.historyBrowsing(page, customerId, currencyId).pipe(map(readPage.data));
    },
    {},
    ({ browsing, productId }: BrowsingHistoryEntry) => `${browsing} ${productId}`,
  );
  readonly ticks = new Ticks(this.pager);
  readonly deleting = new Change();
  readonly dayOf = ({ browsing }: BrowsingHistoryEntry) => (browsing ? `${browsing}, PT` : '');

  /** Where the customer came from. */
  private readonly position =
    Number(inject(ActivatedRoute).snapshot.queryParamMap.get('position')) || TrackPosition.RecentlyViewedMA;
  private readonly accountRest = inject(AccountRest);
  private readonly customerRest = inject(CustomerRest);
  private readonly actions = inject(ProductActions);

  /** What was looked at meanwhile stands on top by now. */
  ionViewWillEnter(): void {
    if (this.pager.page || this.pager.failure) this.pager.restart('in sight');
  }

  toProductDetail({ info }: BrowsingHistoryEntry): void {
    const { position } = this;
    const { customerId } = this.clientInfo;
    AppTracker.uploadTrackInfo({ customerId, productId: info.base.id, position, type: TrackType.Click });
    this.actions.open(info, position);
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  delectHis(): void {
    const ids = this.ticks.rows.map(({ productId }) => productId);
    this.deleting.run(this.customerRest.delBrowsingHistoryByPid(ids), {
      isDone: wasNotRefused,
      ...this.pager.deletion(
        ({ productId }) => ids.includes(productId),
        () => forget(ids),
      ),
    });
  }
}

export const HistoryBrowsingPageModule: Routes = [{ path: '', component: HistoryBrowsingPage }];
