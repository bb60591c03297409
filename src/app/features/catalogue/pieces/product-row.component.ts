import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { IconComponent } from '../../../shared/icon/icon.component';
import { KeepHtmlPipe } from '../../../shared/pipes/html.pipes';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';
import { PriceComponent } from '../../../shared/price/price.component';
import { StarsComponent } from '../../../shared/price/stars.component';
import { AddToWishlistDirective } from './add-to-wishlist.directive';
import { FindSimilarComponent } from './find-similar.component';
import { ProductView } from './product-view';

/**
 * A product as a row over the full width, where customers compare or work. What is put into it stands under its texts;
 * an element with the attribute `lead` before the picture, one with `rail` in place of the buttons at the right.
 */
@Component({
  selector: 'app-product-row',
  imports: [
    AddToWishlistDirective,
    FindSimilarComponent,
    IconComponent,
    KeepHtmlPipe,
    LazyImageDirective,
    PriceComponent,
    StarsComponent,
    ZvTranslatePipe,
  ],
  templateUrl: './product-row.component.html',
  styleUrl: './product-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductRowComponent extends ProductView {}
