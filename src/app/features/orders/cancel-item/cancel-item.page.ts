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
import { ifConfirmed, Mutation } from '../../../shared/mutation';
import { ItemRailComponent } from '../../catalogue/shared/item-rail.component';
import { ITEM_LIST_PAGE } from '../../catalogue/shared/products/item-list-page';
import { ProductPager } from '../../catalogue/shared/products/product-pager';
import { ProductsComponent } from '../../catalogue/shared/products/products.component';
import { RowPartDirective } from '../../catalogue/shared/products/row-part.directive';
import { Availability, availabilityOf } from './availability';

/** What was cancelled out of the customer's orders, and whether it can be had now. */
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
  readonly changing = new Mutation();

  /** Notices asked for on this page: a list that was on its way may not know of them. */
  private readonly awaited = new Set<number>();
  private readonly accountRest = inject(AccountRest);
  private readonly alertCtrl = inject(AlertController);

  availabilityOf(entry: CanceledProductEntry): Availability {
    const found = availabilityOf(entry);
    return found === 'notifiable' && this.awaited.has(entry.canceledProduct.id) ? 'awaited' : found;
  }

  stockNotice(entry: CanceledProductEntry): void {
    const { id } = entry.canceledProduct;
    const done = () => void this.awaited.add(id);
    const isAwaited = this.find(entry).pipe(map((found) => !!found?.canceledProduct.isRegisterRemind));
    const notice = this.accountRest.sendNotice(id);
    this.changing.run(notice, { onSuccess: done, onUnknownOutcome: () => ifConfirmed(isAwaited, done) });
  }

  delProduct(entry: CanceledProductEntry): void {
    const { id } = entry.appProduct.base;
    const done = () => {
      this.pager.remove((row) => row.appProduct.base.id === id);
      announce('Deleted');
    };
    const isGone = this.find(entry).pipe(map((found) => !found));
    const removal = this.accountRest.removeCanceledList(id, this.clientInfo.customerId);
    void ConfirmAlertHelper.deleteAlt(this.alertCtrl, () =>
      this.changing.run(removal, { onSuccess: done, onUnknownOutcome: () => ifConfirmed(isGone, done) }),
    );
  }

  /** As the shop has it now. */
  private find({ appProduct: { base } }: CanceledProductEntry): Observable<CanceledProductEntry | undefined> {
    const { customerId, currencyId } = this.clientInfo;
    return this.accountRest
      .canceledProducts(customerId, 1, currencyId, base.code)
      .pipe(map(({ datas }) => datas?.find(({ appProduct }) => appProduct.base.id === base.id)));
  }
}

export const CancelItemPageModule: Routes = [{ path: '', component: CancelItemPage }];
