/*
 * Draws a product as a card. The class adds no members of its own: what the template binds to
 * comes from `ProductView`, and only the template, the styles and the host class `zv-card` are set
 * here.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { IconComponent } from '../../../shared/icon/icon.component';
import { KeepHtmlPipe } from '../../../shared/pipes/html.pipes';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';
import { PriceComponent } from '../../../shared/price/price.component';
import { StarsComponent } from '../../../shared/price/stars.component';
import { HeartComponent } from '../../wish-lists/shared/heart.component';
import { FindSimilarComponent } from './find-similar.component';
import { ProductView } from './product-view';

/**
 * With `OnPush`, changing a product object in place doesn't by itself redraw the card: pass a new
 * object instead. The card's own stylesheet comes last, so it wins over `product-view.css` at
 * equal specificity.
 */
@Component({
  selector: 'app-product-card',
  imports: [
    FindSimilarComponent,
    HeartComponent,
    IconComponent,
    KeepHtmlPipe,
    LazyImageDirective,
    PriceComponent,
    StarsComponent,
    ZvTranslatePipe,
  ],
  templateUrl: './product-card.component.html',
  styleUrls: ['./product-view.css', './product-card.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'zv-card' },
})
export class ProductCardComponent extends ProductView {}
