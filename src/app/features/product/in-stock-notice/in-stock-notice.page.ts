import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map } from 'rxjs';
import { StockNoticeEntry } from '../../../core/records/account-lists';
import { AccountRest } from '../../../core/rest/account-rest';
import { BasePage } from '../../../shared/base/base-page';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { readPage } from '../../../shared/list-pager';
import { Mutation } from '../../../shared/mutation';
import { SignInPromptComponent } from '../../../shared/sign-in-prompt/sign-in-prompt.component';
import { ItemRailComponent } from '../../catalogue/shared/item-rail.component';
import { ITEM_LIST_PAGE } from '../../catalogue/shared/products/item-list-page';
import { ProductPager } from '../../catalogue/shared/products/product-pager';
import { ProductsComponent } from '../../catalogue/shared/products/products.component';
import { RowPartDirective } from '../../catalogue/shared/products/row-part.directive';

/** Products for which the customer has requested a notice when they are back in stock. */
@Component({
  selector: 'app-in-stock-notice',
  imports: [...ITEM_LIST_PAGE, ItemRailComponent, ProductsComponent, RowPartDirective, SignInPromptComponent],
  templateUrl: './in-stock-notice.page.html',
  styleUrl: './in-stock-notice.page.css',
})
export class InStockNoticePage extends BasePage {
  readonly pager = new ProductPager((page, { text }) => {
    const { customerId, currencyId } = this.clientInfo;
    return this.accountRest.stockNoticeProducts(customerId, page, currencyId, text).pipe(map(readPage.fromPageData));
  });

  private readonly accountRest = inject(AccountRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly loading = inject(LoadingController);
  private readonly removing = new Mutation();

  private wasEntered = false;

  /** Retries if the list couldn't be loaded on the last visit. */
  ionViewWillEnter(): void {
    if (this.wasEntered && this.pager.error && !this.pager.page) this.pager.next();
    this.wasEntered = true;
  }

  isBackInStock({ appProduct: { base, stockQty = 0 } }: StockNoticeEntry): boolean {
    return stockQty >= (base.minBatchQty ?? 0);
  }

  /** Cancels the notice after a confirmation, and removes the product from the list. */
  delProduct({ id }: StockNoticeEntry): void {
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () =>
      this.removing.run(this.accountRest.removeNotice(id), {
        loading: this.loading,
        ...this.pager.deletionOptions((entry) => entry.id === id),
      }),
    );
  }
}

/** Routes of the page. */
export const InStockNoticePageModule: Routes = [{ path: '', component: InStockNoticePage }];
