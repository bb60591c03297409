import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { map, Observable } from 'rxjs';
import { announce } from '../../../core/announce';
import { CanceledProductEntry } from '../../../core/records/account-lists';
import { AccountRest } from '../../../core/rest/account-rest';
import { BasePage } from '../../../shared/base/base-page';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { readPage } from '../../../shared/list-pager';
import { ifServerConfirms, Mutation } from '../../../shared/mutation';
import { ItemRailComponent } from '../../catalogue/shared/item-rail.component';
import { ITEM_LIST_PAGE } from '../../catalogue/shared/products/item-list-page';
import { ProductPager } from '../../catalogue/shared/products/product-pager';
import { ProductsComponent } from '../../catalogue/shared/products/products.component';
import { RowPartDirective } from '../../catalogue/shared/products/row-part.directive';
import { Availability, availabilityOf } from './availability';

/** Lists the cancelled items of the customer's orders, and whether they are available now. */
@Component({
  selector: 'app-cancel-item',
  imports: [...ITEM_LIST_PAGE, ItemRailComponent, ProductsComponent, RowPartDirective],
  templateUrl: './cancel-item.page.html',
  styleUrl: './cancel-item.page.css',
})
export class CancelItemPage extends BasePage {
  readonly pager = new ProductPager((page, { text }) => {
    const { customerId, currencyId } = this.clientInfo;
    return this.accountRest.canceledProducts(customerId, page, currencyId, text).pipe(map(readPage.fromPageData));
  });
  readonly mutation = new Mutation();

  /** Cancelled items for which a notice was requested on this page. The loaded list may be older. */
  private readonly requestedNotices = new Set<number>();
  private readonly accountRest = inject(AccountRest);
  private readonly alertCtrl = inject(AlertController);

  /** Returns the availability, including notices requested on this page. */
  availabilityOf(entry: CanceledProductEntry): Availability {
    const availability = availabilityOf(entry);
    return availability === 'notifiable' && this.requestedNotices.has(entry.canceledProduct.id)
      ? 'awaited'
      : availability;
  }

  /** Requests a notice for when the product is in stock again. After success, shows the product as `awaited`. */
  stockNotice(entry: CanceledProductEntry): void {
    const { id } = entry.canceledProduct;
    const onSuccess = () => void this.requestedNotices.add(id);
    const isAwaited = this.fetchEntry(entry).pipe(map((current) => !!current?.canceledProduct.isRegisterRemind));
    const request = this.accountRest.sendNotice(id);
    this.mutation.run(request, { onSuccess, onUnknownOutcome: () => ifServerConfirms(isAwaited, onSuccess) });
  }

  /** After a confirmation, removes the product from the list of cancelled items. */
  delProduct(entry: CanceledProductEntry): void {
    const { id } = entry.appProduct.base;
    const onSuccess = () => {
      this.pager.remove((row) => row.appProduct.base.id === id);
      announce('Deleted');
    };
    const isGone = this.fetchEntry(entry).pipe(map((current) => !current));
    const request = this.accountRest.removeCanceledList(id, this.clientInfo.customerId);
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () =>
      this.mutation.run(request, { onSuccess, onUnknownOutcome: () => ifServerConfirms(isGone, onSuccess) }),
    );
  }

  /** Emits the current entry of a cancelled item, or undefined if it was removed from the list. */
  private fetchEntry({ appProduct: { base } }: CanceledProductEntry): Observable<CanceledProductEntry | undefined> {
    const { customerId, currencyId } = this.clientInfo;
    return this.accountRest
      .canceledProducts(customerId, 1, currencyId, base.code)
      .pipe(map(({ datas }) => datas?.find(({ appProduct }) => appProduct.base.id === base.id)));
  }
}

/** Routes of the page. */
export const CancelItemPageModule: Routes = [{ path: '', component: CancelItemPage }];
