import { ChangeDetectorRef, Component, inject, OnInit } from '@angular/core';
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
  readonly state = inject(ProductPageState);

  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly query = readProductPageQuery(inject(ActivatedRoute).snapshot.queryParamMap);
  /** Whether the page is visible and its opening animation has ended. */
  private hasEntered = false;
  /**
   * Set if this page has no product to show: search text of the product list that replaces the page. Empty if the URL names
   * no product.
   */
  private fallbackKeyword?: string;

  constructor() {
    super();
    this.analytics.setScreenName('Details');
    this.onSessionChange(() => this.state.reloadForSession());
    this.state.onForbidden = (code) => {
      this.fallbackKeyword = code;
      this.replaceByProductList();
    };
  }

  ngOnInit(): void {
    this.state.init(this.query);
    if (!this.query.productId) this.fallbackKeyword = '';
  }

  ionViewWillEnter(): void {
    this.state.isPageHidden = false;
    this.state.reloadIfOutdated();
  }

  ionViewDidEnter(): void {
    this.hasEntered = true;
    this.replaceByProductList();
  }

  ionViewWillLeave(): void {
    this.hasEntered = false;
  }

  /**
   * Marks the page as hidden, which stops its video, and ends a pending browsing task, which only earns points if the customer
   * stays on the page. Not earlier: an iPhone's swipe back may be cancelled, and then the page gets no event.
   */
  ionViewDidLeave(): void {
    this.state.isPageHidden = true;
    this.state.pointType = undefined;
    // the framework doesn't render a page that was left
    this.changeDetector.detectChanges();
  }

  async showChoices(): Promise<void> {
    const { openVariantChooser } = await import('../../catalogue/shared/quick-view/product-info.modal');
    await openVariantChooser(this.modalCtrl, this.state);
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  /** Replaces this page by a product list if it has no product to show. Does nothing unless the page is fully open. */
  private replaceByProductList(): void {
    // before this page has entered, the list could replace another page
    if (this.fallbackKeyword === undefined || !this.hasEntered) return;
    const listQuery = { isSearchNoResult: 'true', keyword: this.fallbackKeyword || undefined };
    openPage(this.navCtrl, `product-list/${Date.now()}`, listQuery, { replaceUrl: true });
  }
}

/** Routes of the page. */
export const ProductDetailPageModule: Routes = [{ path: '', component: ProductDetailPage }];
