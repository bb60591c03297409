import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../../../core/overlay-controllers';
import { AreaType } from '../../../../core/search/area-type';
import { SearchCond } from '../../../../core/search/search-cond';
import { openPage } from '../../../../core/util/open-page';
import { AppSharedModule } from '../../../../shared/app-shared';
import { shouldShowPreOrder } from '../../../../shared/price/price-rules';
import { BadgeInfoKey, showBadgeInfo } from '../../../catalogue/shared/purchase/badge-info';
import { ProductPageState } from '../product-page-state';

const BEST_SELLING_SORT = 11;

interface Badge {
  text: string;
  /** Key of the explanation that a tap opens. */
  infoKey?: BadgeInfoKey;
}

@Component({
  selector: 'app-badges',
  imports: [AppSharedModule],
  template: `
    @if (bestSellerRank; as rank) {
      <button type="button" class="zv-fact rank" (click)="toBestSeller()">
        <zv-icon class="s" name="ribbon" />
        {{ rankText | zvtranslate: rank.sellRaking : rank.showCategoryName }}
      </button>
    }
    @for (badge of badges; track badge.text) {
      @if (badge.infoKey; as infoKey) {
        <button type="button" class="zv-fact" (click)="onBadgeClick(infoKey)">
          {{ badge.text | zvtranslate }} <zv-icon name="help-circle-outline" />
        </button>
      } @else {
        <span class="zv-fact">{{ badge.text | zvtranslate }}</span>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--zv-2);
    }
    button {
      position: relative;
      text-align: left;
    }
    button::after {
      content: '';
      position: absolute;
      inset: -8px 0;
    }
    button > zv-icon:not(.s) {
      width: 16px;
      height: 16px;
    }
    .rank {
      background: var(--zv-orange-wash);
      color: var(--zv-price);
    }
  `,
})
export class BadgesComponent {
  readonly state = inject(ProductPageState);
  /** Dictionary key. Not in the template, which would shorten its double space. */
  readonly rankText = '#{0} best seller in {1}  > >';
  private readonly modalCtrl = inject(ModalController);
  private readonly navCtrl = inject(NavController);

  /** The response, if it contains the rank and the name of its category. */
  get bestSellerRank() {
    const { value } = this.state.extras;
    return value?.sellRaking && value.showCategoryName ? value : undefined;
  }

  get badges(): Badge[] {
    const { product, qty } = this.state;
    const { base, tag = {}, isBindStock: hasLimitedStock, isClearanceInventory } = product;
    const badges: [unknown, string, BadgeInfoKey?][] = [
      [base.freightExcludeProduct, 'No Shipping Discount', 'freight'],
      [shouldShowPreOrder(product, qty), 'ZORVA ON-TIME SERVICE', 'preOrder'],
      [hasLimitedStock || isClearanceInventory, 'Limited Quantity', 'limited'],
      [tag['ni'], 'Nickel Free', 'ni'],
      [tag['pb'], 'Lead Free', 'pb'],
      [tag['rohs'], 'Cadmium Free & Lead Free', 'rohs'],
      [tag['reachTag'], 'REACH Compliant', 'reachTag'],
      [tag['preciosa'], 'LEAD-FREE BRILLIANCE', 'preciosa'],
      [tag['randomMix'], 'Random Mixed'],
      [tag['fixMix'], 'Assortment'],
    ];
    return badges.filter(([isShown]) => isShown).map(([, text, infoKey]) => ({ text, infoKey }));
  }

  onBadgeClick(infoKey: BadgeInfoKey): void {
    void showBadgeInfo(this.modalCtrl, infoKey);
  }

  /** Opens the best sellers of the product's category. */
  toBestSeller(): void {
    const { categoryId, extras, pointType } = this.state;
    const cond: Partial<SearchCond> = {
      areaType: AreaType.BestSellers,
      page: 1,
      sort: BEST_SELLING_SORT,
      categoryId,
      title: extras.value!.showCategoryName,
    };
    openPage(this.navCtrl, `/product-list/${Date.now()}`, { searchCond: JSON.stringify(cond), pointType });
  }
}
