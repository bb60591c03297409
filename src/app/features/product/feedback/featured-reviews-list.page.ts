import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { Observable } from 'rxjs';
import { FeaturedReview } from '../../../core/records/product-detail';
import { PageData } from '../../../core/response-state';
import { FloatingButtonsComponent } from '../../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../../shared/floating-buttons/page-buttons.directive';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { StarsComponent } from '../../../shared/price/stars.component';
import { FeedbackListPage } from './feedback-list-page';
import { ReviewComponent } from './review.component';

const MIN_SHOWN_STARS = 3;

@Component({
  selector: 'app-featured-reviews-list',
  imports: [
    ...PAGE_IMPORTS,
    FloatingButtonsComponent,
    ListFootComponent,
    PageButtonsDirective,
    ReviewComponent,
    StarsComponent,
  ],
  template: `
    <zv-header>{{ 'Featured Reviews' | zvtranslate }}</zv-header>
    <ion-content appPageButtons>
      @if (product && pager.rows.length) {
        <section class="zv-part about">
          <span class="zv-pic"><img [src]="product.base.image" alt="" /></span>
          <div>
            <p [innerHTML]="product.base.name | keepHtml"></p>
            @if (average; as star) {
              <p class="star">
                <b>{{ star }}</b>
                <zv-stars [value]="star" />
                @if (product.totalReview) {
                  <small>{{ product.totalReview }} {{ 'ratings' | zvtranslate: product.totalReview }}</small>
                }
              </p>
            }
          </div>
        </section>
      }
      @if (pager.rows.length) {
        <!-- focusable, so that the page can be scrolled by keyboard -->
        <section class="zv-part" tabindex="0" [attr.aria-label]="'Featured Reviews' | zvtranslate">
          @for (review of pager.rows; track $index) {
            <app-review [review]="review" />
          }
        </section>
      }
      @if (pager.isEmpty) {
        <p class="zv-part zv-state">{{ 'No Data' | zvtranslate }}</p>
      } @else {
        <zv-list-foot [pager]="pager">
          <div class="zv-part"><i class="zv-bone"></i><i class="zv-bone"></i><i class="zv-bone"></i></div>
        </zv-list-foot>
      }
    </ion-content>
    <app-floating-buttons />
  `,
  styles: `
    .about {
      display: flex;
      gap: var(--zv-3);
      font: var(--zv-small);
    }
    .about > div {
      flex: 1;
      min-width: 0;
      display: grid;
      align-content: space-between;
      gap: var(--zv-2);
    }
    .zv-pic {
      flex: none;
      width: 100px;
      border-radius: var(--zv-2);
    }
    .star {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--zv-2);
    }
    b {
      font: var(--zv-title);
    }
  `,
})
export class FeaturedReviewsListPage extends FeedbackListPage<FeaturedReview> {
  /** Average rating, or undefined if it is too low to be shown. */
  get average(): number | undefined {
    const { star = 0 } = this.product!;
    return star >= MIN_SHOWN_STARS ? star : undefined;
  }

  protected override fetchPage(page: number): Observable<PageData<FeaturedReview>> {
    return this.productRest.getFeaturedReviews(this.productId, page);
  }
}

/** Routes of the page. */
export const FeaturedReviewsListPageModule: Routes = [{ path: '', component: FeaturedReviewsListPage }];
