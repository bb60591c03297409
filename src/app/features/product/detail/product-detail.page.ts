import { Component, inject, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { FloatingButtonsComponent } from '../../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../../shared/floating-buttons/page-buttons.directive';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { PointTaskComponent } from '../../../shared/point-task/point-task.component';
import { SkipLinkComponent } from '../../../shared/skip-link/skip-link.component';
import { BuyingTermsComponent } from '../../catalogue/shared/purchase/buying-terms.component';
import { PriceBoxComponent } from '../../catalogue/shared/purchase/price-box.component';
import { VariantRowsComponent } from '../../catalogue/shared/purchase/variant-rows.component';
import { BrandComponent } from './brand.component';
import { ColourNotesComponent } from './buy/colour-notes.component';
import { MemberOffersComponent } from './buy/member-offers.component';
import { ProductFootComponent } from './buy/product-foot.component';
import { ProductHeadComponent } from './buy/product-head.component';
import { ReplacedComponent } from './buy/replaced.component';
import { DescriptionComponent } from './description.component';
import { BadgesComponent } from './facts/badges.component';
import { ShippingComponent } from './facts/shipping.component';
import { SpecificationComponent } from './facts/specification.component';
import { FeedbackPages } from './feedback/feedback-pages.service';
import { PhotosComponent } from './feedback/photos.component';
import { QuestionsComponent } from './feedback/questions.component';
import { ReviewsComponent } from './feedback/reviews.component';
import { GalleryComponent } from './gallery/gallery.component';
import { readProductPageQuery } from './product-page-query';
import { ProductPageState } from './product-page-state';
import { RecommendationsComponent } from './recommendations.component';
import { SectionNavComponent } from './section-nav.component';

/** One product: what it looks like, what it costs, what it is, and what others say about it. */
@Component({
  selector: 'page-product-detail',
  imports: [
    ...PAGE_IMPORTS,
    BadgesComponent,
    BrandComponent,
    BuyingTermsComponent,
    ColourNotesComponent,
    DescriptionComponent,
    FloatingButtonsComponent,
    GalleryComponent,
    MemberOffersComponent,
    PageButtonsDirective,
    SkipLinkComponent,
    PhotosComponent,
    PointTaskComponent,
    PriceBoxComponent,
    ProductFootComponent,
    ProductHeadComponent,
    QuestionsComponent,
    RecommendationsComponent,
    ReplacedComponent,
    ReviewsComponent,
    SectionNavComponent,
    ShippingComponent,
    SpecificationComponent,
    VariantRowsComponent,
  ],
  providers: [ProductPageState, FeedbackPages],
  templateUrl: './product-detail.page.html',
  styleUrl: './product-detail.page.css',
})
export class ProductDetailPage extends BasePage implements OnInit {
  readonly visit = inject(ProductPageState);

  private readonly entry = readProductPageQuery(inject(ActivatedRoute).snapshot.queryParamMap);
  private isOnTop = false;
  /** Code of a product that may not be shown, until a search for it has taken this page's place. */
  private forbidden?: string;

  constructor() {
    super();
    this.analytics.setScreenName('Details');
    this.onSessionChange(() => this.visit.reloadForSession());
    this.visit.onForbidden = (code) => {
      this.forbidden = code;
      this.giveWay();
    };
  }

  ngOnInit(): void {
    this.visit.begin(this.entry);
    // an address without a product leads to the ways on from there
    if (!this.entry.productId) this.forbidden = '';
  }

  ionViewWillEnter(): void {
    this.visit.isPageHidden = false;
    this.visit.refresh();
  }

  ionViewDidEnter(): void {
    this.isOnTop = true;
    this.giveWay();
  }

  ionViewWillLeave(): void {
    this.isOnTop = false;
    this.visit.isPageHidden = true;
    this.visit.pointType = undefined;
  }

  async showChoices(): Promise<void> {
    const { openVariantChooser: openChoices } = await import('../../catalogue/shared/quick-view/product-info.modal');
    await openChoices(this.modalCtrl, this.visit);
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  /** Not in place of a page that the customer has opened meanwhile, and not before this one has come to rest. */
  private giveWay(): void {
    if (this.forbidden === undefined || !this.isOnTop) return;
    const query = { isSearchNoResult: 'true', keyword: this.forbidden || undefined };
    openPage(this.navCtrl, `product-list/${Date.now()}`, query, { replaceUrl: true });
  }
}

export const ProductDetailPageModule: Routes = [{ path: '', component: ProductDetailPage }];
