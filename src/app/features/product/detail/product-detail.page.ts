import { Component, inject, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { FloatingButtonsComponent } from '../../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../../shared/floating-buttons/page-buttons.directive';
import { PAGE } from '../../../shared/page';
import { PastComponent } from '../../../shared/past/past.component';
import { PointTaskComponent } from '../../../shared/point-task/point-task.component';
import { BuyingTermsComponent } from '../../catalogue/pieces/purchase/buying-terms.component';
import { PriceBoxComponent } from '../../catalogue/pieces/purchase/price-box.component';
import { VariantRowsComponent } from '../../catalogue/pieces/purchase/variant-rows.component';
import { BrandComponent } from './brand.component';
import { ColourNotesComponent } from './buy/colour-notes.component';
import { MemberOffersComponent } from './buy/member-offers.component';
import { ProductFootComponent } from './buy/product-foot.component';
import { ProductHeadComponent } from './buy/product-head.component';
import { ReplacedComponent } from './buy/replaced.component';
import { DescriptionComponent } from './description.component';
import { readEntry } from './entry';
import { BadgesComponent } from './facts/badges.component';
import { ShippingComponent } from './facts/shipping.component';
import { SpecificationComponent } from './facts/specification.component';
import { GalleryComponent } from './gallery/gallery.component';
import { ProductVisit } from './product-visit';
import { RecommendationsComponent } from './recommendations.component';
import { SectionNavComponent } from './section-nav.component';
import { PhotosComponent } from './voices/photos.component';
import { QuestionsComponent } from './voices/questions.component';
import { ReviewsComponent } from './voices/reviews.component';
import { VoicePages } from './voices/voice-pages.service';

/** One product: what it looks like, what it costs, what it is, and what others say about it. */
@Component({
  selector: 'page-product-detail',
  imports: [
    ...PAGE,
    BadgesComponent,
    BrandComponent,
    BuyingTermsComponent,
    ColourNotesComponent,
    DescriptionComponent,
    FloatingButtonsComponent,
    GalleryComponent,
    MemberOffersComponent,
    PageButtonsDirective,
    PastComponent,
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
  providers: [ProductVisit, VoicePages],
  templateUrl: './product-detail.page.html',
  styleUrl: './product-detail.page.css',
})
export class ProductDetailPage extends BasePage implements OnInit {
  readonly visit = inject(ProductVisit);

  private readonly entry = readEntry(inject(ActivatedRoute).snapshot.queryParamMap);
  private isOnTop = false;
  /** Code of a product that may not be shown, until a search for it has taken this page's place. */
  private forbidden?: string;

  constructor() {
    super();
    this.analytics.setScreenName('Details');
    this.followAsker(() => this.visit.askAnew());
    this.visit.forbidden = (code) => {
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
    this.visit.isCovered = false;
    this.visit.refresh();
  }

  ionViewDidEnter(): void {
    this.isOnTop = true;
    this.giveWay();
  }

  ionViewWillLeave(): void {
    this.isOnTop = false;
    this.visit.isCovered = true;
    this.visit.pointType = undefined;
  }

  async showChoices(): Promise<void> {
    const { openChoices } = await import('../../catalogue/pieces/quick-view/product-info.modal');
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
