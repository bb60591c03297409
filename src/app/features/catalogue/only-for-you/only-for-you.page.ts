import { Component, inject, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map, takeUntil, tap } from 'rxjs';
import { AccountProduct } from '../../../core/records/account-lists';
import { AccountRest } from '../../../core/rest/account-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { ZvHeaderComponent } from '../../../shared/header/zv-header.component';
import { ItemSearchComponent } from '../../../shared/item-search/item-search.component';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { RowBonesComponent } from '../pieces/row-bones.component';
import { ProductListType } from '../product-list-account/account-rows';
import { ProductListAccountComponent } from '../product-list-account/product-list-account.component';

/** Products that the shop offers to this customer alone. */
@Component({
  selector: 'app-only-for-you',
  imports: [
    AppSharedModule,
    IonContent,
    ItemSearchComponent,
    ListFootComponent,
    NotificationComponent,
    ProductListAccountComponent,
    RowBonesComponent,
    ZvHeaderComponent,
  ],
  templateUrl: './only-for-you.page.html',
  styleUrl: './only-for-you.page.css',
})
export class OnlyForYouPage extends BasePage implements OnInit {
  readonly type = ProductListType.OnlyForYou;
  /** Of the products found, those still to be loaded included. */
  total?: number;
  /** What the list on screen was searched for. */
  pNameOrCode = '';
  readonly pager = new ListPager((page) => this.load(page));

  private readonly accountRest = inject(AccountRest);

  constructor() {
    super();
    this.followAsker(() => this.pager.restart());
  }

  ngOnInit(): void {
    this.pager.next();
  }

  toSearch(text: string): void {
    this.pNameOrCode = text;
    this.pager.restart();
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  private load(page: number) {
    const { customerId, currencyId } = this.clientInfo;
    return this.accountRest.onlyForYouList<AccountProduct>(customerId, page, currencyId, this.pNameOrCode).pipe(
      takeUntil(this.destroy$),
      tap((answer) => (this.total = answer.total)),
      map(readPage.data),
    );
  }
}

export const OnlyForYouPageModule: Routes = [{ path: '', component: OnlyForYouPage }];
