import { Component, inject, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map, takeUntil, tap } from 'rxjs';
import { SpecialBargainsResult } from '../../../core/records/account-lists';
import { CatFilterOption } from '../../../core/records/category';
import { AccountRest } from '../../../core/rest/account-rest';
import { TrackPosition } from '../../../core/tracking/codes';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { ZvHeaderComponent } from '../../../shared/header/zv-header.component';
import { ItemSearchComponent } from '../../../shared/item-search/item-search.component';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { ChosenCategory, openCategoryFilter } from '../category-filter/cat-filter.component';
import { RowBonesComponent } from '../pieces/row-bones.component';
import { ProductListType } from '../product-list-account/account-rows';
import { ProductListAccountComponent } from '../product-list-account/product-list-account.component';

/** Bargains that the shop offers to this customer, all or those of one category. */
@Component({
  selector: 'app-spec-barg',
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
  templateUrl: './spec-barg.page.html',
  styleUrl: './spec-barg.page.css',
})
export class SpecBargPage extends BasePage implements OnInit {
  readonly type = ProductListType.SpecBarg;
  /** Where the customer came from. */
  readonly position = positionOf(inject(ActivatedRoute).snapshot.queryParams['position']);
  /** Of the bargains found, those still to be loaded included. */
  total?: number;
  catFilters: CatFilterOption[] = [];
  category: ChosenCategory = {};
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

  async clickFilterCat(): Promise<void> {
    const chosen = await openCategoryFilter(this.modalCtrl, this.catFilters, this.category);
    if (!chosen) return;
    this.category = chosen;
    this.pager.restart();
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  private load(page: number) {
    const { customerId, currencyId } = this.clientInfo;
    const categoryId = this.category.id ?? undefined;
    return this.accountRest
      .specialBargainsForYou<SpecialBargainsResult>(customerId, page, categoryId, currencyId, this.pNameOrCode)
      .pipe(
        takeUntil(this.destroy$),
        tap((answer) => {
          this.total = answer.page.total;
          this.catFilters = answer.catFilters ?? this.catFilters;
        }),
        map((answer) => readPage.data(answer.page)),
      );
  }
}

function positionOf(text: string | undefined): TrackPosition | undefined {
  return text ? Number(text) : undefined;
}

export const SpecBargPageModule: Routes = [{ path: '', component: SpecBargPage }];
