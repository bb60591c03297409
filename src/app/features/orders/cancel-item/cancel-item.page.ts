import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { map } from 'rxjs';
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
import { availabilityOf } from './availability';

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
  readonly availabilityOf = availabilityOf;

  private readonly accountRest = inject(AccountRest);
  private readonly alertCtrl = inject(AlertController);

  /** Requests a notice for when the product is in stock again. After success, shows the product as `awaited`. */
  stockNotice(entry: CanceledProductEntry): void {
    const { id } = entry.canceledProduct;
    const { customerId, currencyId } = this.clientInfo;
    const onSuccess = () => {
      // the list may have been reloaded meanwhile
      const rows = this.pager.rows.filter(({ canceledProduct }) => canceledProduct.id === id);
      rows.forEach(({ canceledProduct }) => (canceledProduct.isRegisterRemind = true));
    };
    const isAwaited = this.accountRest
      .canceledProducts(customerId, 1, currencyId, entry.appProduct.base.code)
      .pipe(
        map(({ datas = [] }) =>
          datas.some(({ canceledProduct }) => canceledProduct.id === id && !!canceledProduct.isRegisterRemind),
        ),
      );
    const request = this.accountRest.sendNotice(id);
    this.mutation.run(request, { onSuccess, onUnknownOutcome: () => ifServerConfirms(isAwaited, onSuccess) });
  }

  /** After a confirmation, removes the product from the list of cancelled items. */
  delProduct({ appProduct: { base } }: CanceledProductEntry): void {
    const request = this.accountRest.removeCanceledList(base.id, this.clientInfo.customerId);
    const options = this.pager.deletionOptions(({ appProduct }) => appProduct.base.id === base.id);
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () => this.mutation.run(request, options));
  }
}

/** Routes of the page. */
export const CancelItemPageModule: Routes = [{ path: '', component: CancelItemPage }];
