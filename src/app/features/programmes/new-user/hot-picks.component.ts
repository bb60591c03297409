import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AppConfig } from '../../../core/app-config';
import { FlashDeal, HotCategoryTile } from '../../../core/records/new-user';
import { AreaType } from '../../../core/search/area-type';
import { ClientInfo } from '../../../core/session/client-info';
import { TrackPosition } from '../../../core/tracking/codes';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PairCarouselComponent } from '../../../shared/pair-carousel/pair-carousel.component';
import { PriceComponent } from '../../../shared/price/price.component';
import { LikeProductListComponent } from '../../catalogue/shared/like-product-list.component';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { ProductCardComponent } from '../../catalogue/shared/product-card.component';
import { FlashClockComponent } from '../../home/shared/flash-clock.component';

/** Text before the lowest price of a category, in languages that don't use the dictionary for it. */
const FROM_TEXTS: Record<string, string> = { jp: '最低 ', fr: 'À partir de ' };

@Component({
  selector: 'app-hot-picks',
  imports: [
    AppSharedModule,
    FlashClockComponent,
    LazyImageDirective,
    LikeProductListComponent,
    PriceComponent,
    ProductCardComponent,
    PairCarouselComponent,
  ],
  templateUrl: './hot-picks.component.html',
  styleUrls: ['./tile.css', './hot-picks.component.css'],
})
export class HotPicksComponent {
  @Input() hotCategory?: HotCategoryTile[];
  @Input() flashProducts: FlashDeal[] = [];
  /** When the deals were loaded. Their `endTime` is the number of seconds from then. */
  @Input() dealsLoadedAt = 0;

  readonly actions = inject(ProductActions);
  private readonly navCtrl = inject(NavController);

  get lang(): string {
    return ClientInfo.instance.lang;
  }

  get fromText(): string {
    return FROM_TEXTS[this.lang] ?? 'From '.zvtranslate();
  }

  pictureOf({ image }: HotCategoryTile): string {
    return AppConfig.serverUrl + image;
  }

  /** Returns the end of the deal by the clock of the phone, or 0 if it is unknown. */
  endTimeOf({ endTime: secondsLeft }: FlashDeal): number {
    return secondsLeft && secondsLeft > 0 ? this.dealsLoadedAt + secondsLeft * 1000 : 0;
  }

  /** Opens the products of the category, sorted by the code `sort`. */
  toCategory({ id, name, sort }: HotCategoryTile): void {
    const searchCond = { areaType: AreaType.NormalArea, categoryId: id, page: 1, sort, title: name };
    openPage(this.navCtrl, `/product-list/${Date.now()}`, {
      searchCond: JSON.stringify(searchCond),
      position: TrackPosition.ClickTabsSearch,
    });
  }
}
