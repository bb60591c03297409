import { booleanAttribute, ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { IconComponent } from '../../../shared/icon/icon.component';
import { KeepHtmlPipe } from '../../../shared/pipes/html.pipes';
import { PackageSizePipe, ZvLabelPipe, ZvTranslatePipe } from '../../../shared/pipes/text.pipes';
import { PriceComponent } from '../../../shared/price/price.component';
import { StarsComponent } from '../../../shared/price/stars.component';
import { HeartComponent } from '../../wish-lists/shared/heart.component';
import { FindSimilarComponent } from './find-similar.component';
import { ProductView } from './product-view';

/** A product as a row. Projected content appears below the texts, or before the picture if it has the attribute `lead`. */
@Component({
  selector: 'app-product-row',
  imports: [
    FindSimilarComponent,
    HeartComponent,
    IconComponent,
    KeepHtmlPipe,
    LazyImageDirective,
    PackageSizePipe,
    PriceComponent,
    StarsComponent,
    ZvLabelPipe,
    ZvTranslatePipe,
  ],
  templateUrl: './product-row.component.html',
  styleUrls: ['./product-view.css', './product-row.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductRowComponent extends ProductView {
  /** Replaces the heart and cart buttons by the projected content with the attribute `rail`. */
  @Input({ transform: booleanAttribute }) ownRail = false;

  /** Shows the mark "Free", even if the product itself is not marked as free. */
  @Input({ transform: booleanAttribute }) isFree = false;

  readonly info = ClientInfo.instance;
  protected override readonly isRow = true;
}
