import { Component, inject, OnInit } from '@angular/core';
import { Routes } from '@angular/router';
import { ProductRest } from '../../../core/rest/product-rest';
import { SearchCond } from '../../../core/search/search-cond';
import { settings } from '../../../core/settings';
import { BrowserOpener } from '../../../core/util/browser-opener';
import { BasePage } from '../../../shared/base/base-page';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { onViewedProductsDeleted } from '../../../shared/on-viewed-products-deleted';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { TileNameComponent } from '../../../shared/tile-name/tile-name.component';
import { RecommendProductComponent } from '../../catalogue/shared/recommend-product.component';

/** Opened if the settings contain no URL of the official notice. */
const PRESS_RELEASES = 'https://www.consilium.europa.eu/en/press/press-releases/';

/** Pictures of the top-pick cards, in the order in which the server sends the categories. */
const CARD_PICTURES = ['jewelry-beads.jpg', 'jewelry-findings.jpg', 'jewelry-watches.jpg', 'stringing-materials.jpg'];

/** Import duty of a typical parcel before and after the change. */
const DUTIES = [
  { when: 'Before Around July 1, 2026', duty: '€0' },
  { when: 'After Around July 1, 2026', duty: '≈ €9 (3 categories × €3)' },
];

/** Informs customers in the European Union about new import duties, and shows products to stock up on. */
@Component({
  selector: 'app-eu-theme',
  imports: [...PAGE_IMPORTS, LazyImageDirective, RecommendProductComponent, TileNameComponent],
  templateUrl: './eu-theme.page.html',
  styleUrl: './eu-theme.page.css',
})
export class EuThemePage extends BasePage implements OnInit {
  readonly duties = DUTIES;

  private readonly productRest = inject(ProductRest);
  readonly theme = new RecordLoader(() => this.productRest.newEuThemeData());

  constructor() {
    super();
    this.onSessionChange(() => this.theme.load('session-changed'));
    onViewedProductsDeleted((withoutDeleted) => {
      const { value } = this.theme;
      if (value) value.recentlyVieweds = withoutDeleted(value.recentlyVieweds);
    });
  }

  ngOnInit(): void {
    this.theme.load('first-load');
  }

  /** Scrolls to the top picks. */
  toJewelry(topPicks: HTMLElement): void {
    topPicks.scrollIntoView({ behavior: 'smooth' });
  }

  /** Opens the official notice about the duties. */
  toEuConsilium(): void {
    BrowserOpener.open(settings.euNotice ?? PRESS_RELEASES);
  }

  /** Opens the target of a link, usually a product list. */
  toSearchCondPage(cond: Partial<SearchCond>): void {
    SearchCond.toCondPage({ navCtrl: this.navCtrl }, cond);
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  getCategoryImgByIndex(index: number): string {
    return `assets/images/eu/${CARD_PICTURES[index] ?? 'jewelry-supplies.jpg'}`;
  }
}

/** Routes of the page. */
export const EuThemePageModule: Routes = [{ path: '', component: EuThemePage }];
