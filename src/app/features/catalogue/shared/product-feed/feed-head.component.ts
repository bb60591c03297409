import { Component, inject, Input } from '@angular/core';
import { SupplierInfo } from '../../../../core/records/supplier';
import { AreaType } from '../../../../core/search/area-type';
import { openPage } from '../../../../core/util/open-page';
import { AppSharedModule } from '../../../../shared/app-shared';
import { BasePage } from '../../../../shared/base/base-page';
import { LazyImageDirective } from '../../../../shared/directives/lazy-image.directive';
import { StarsComponent } from '../../../../shared/price/stars.component';
import { FavouriteSuppliers } from '../favourite-suppliers.service';
import { ProductFeed } from './product-feed';

/** Head of some product lists: shows the supplier, or explains the kind of list. */
@Component({
  selector: 'app-feed-head',
  imports: [AppSharedModule, LazyImageDirective, StarsComponent],
  templateUrl: './feed-head.component.html',
  styleUrl: './feed-head.component.css',
})
export class FeedHeadComponent extends BasePage {
  /** Type of the task that earns points for browsing the list. */
  @Input() pointType?: string;

  readonly feed = inject(ProductFeed);
  readonly favourites = inject(FavouriteSuppliers);

  get hasFindingsBanner(): boolean {
    return this.feed.searchCond.areaType === AreaType.BrandsVindreth;
  }

  /** The supplier, if all products in the list have the same one. */
  get supplier(): SupplierInfo | undefined {
    return this.feed.productPageInfo?.supplierVo;
  }

  /** Main categories of the supplier, with their ids in `categoryId2`. */
  get departments(): { categoryId2: number; name: string }[] {
    return this.feed.productPageInfo?.categoryProducts ?? [];
  }

  /** Category whose best sellers are listed, as HTML. Undefined for other lists, and if the list covers all categories. */
  get bestSellerCategory(): string | undefined {
    const { areaType, categoryId } = this.feed.searchCond;
    if (areaType !== AreaType.BestSellers || !categoryId) return undefined;
    const first = this.feed.productPageInfo?.filter?.categories?.[0];
    return first?.id === Number(categoryId) ? first.name : first?.subList?.[0]?.name;
  }

  /** Opens a list of the supplier's products in one of its main categories. */
  openDepartment({ categoryId2, name }: { categoryId2: number; name: string }): void {
    const supplierName = this.supplier?.supplierName;
    const searchCond = {
      areaType: AreaType.BrandsQuorbel,
      categoryId: categoryId2,
      page: 1,
      sort: 8, // best match
      title: name,
      supplierName,
    };
    openPage(this.navCtrl, `product-list/${Date.now()}`, {
      searchCond: JSON.stringify(searchCond),
      pointType: this.pointType,
    });
  }
}
