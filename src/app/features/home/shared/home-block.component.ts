import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { HomeAd } from '../../../core/records/home';
import { ProductCard } from '../../../core/records/product-card';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { isRenderable } from '../../../shared/product-cards';
import { TileNameComponent } from '../../../shared/tile-name/tile-name.component';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { ProductCardComponent } from '../../catalogue/shared/product-card.component';
import { AdTiles, MoreLink, ProductStrip } from '../home-blocks';
import { HomeContent } from '../home-content.service';
import { HomeLinks } from '../home-links.service';
import { FlashClockComponent } from './flash-clock.component';

/** A block of the home tab: a row of products or a grid of ad tiles. Shows a skeleton until they are loaded. */
@Component({
  selector: 'app-home-block',
  imports: [
    AppSharedModule,
    FlashClockComponent,
    LazyImageDirective,
    NgTemplateOutlet,
    ProductCardComponent,
    TileNameComponent,
  ],
  templateUrl: './home-block.component.html',
  styleUrl: './home-block.component.css',
})
export class HomeBlockComponent {
  @Input({ required: true }) block!: ProductStrip | AdTiles;
  @Input() hasFailed = false;
  @Output() readonly retry = new EventEmitter<void>();

  /** Number of product cards that are rendered at once. The others follow when the customer scrolls the row. */
  readonly firstCardCount = 3;

  readonly content = inject(HomeContent);
  readonly links = inject(HomeLinks);
  readonly actions = inject(ProductActions);

  /** The block, if it contains products. */
  get strip(): ProductStrip | undefined {
    return 'kind' in this.block ? this.block : undefined;
  }

  /** The block, if it contains ad tiles. */
  get tiles(): AdTiles | undefined {
    return 'perRow' in this.block ? this.block : undefined;
  }

  get products(): ProductCard[] | undefined {
    return this.strip?.products(this.content.responses)?.filter(isRenderable);
  }

  get ads(): HomeAd[] | undefined {
    return this.tiles?.ads(this.content.responses);
  }

  /** In percent. */
  get discount(): number | undefined {
    return this.strip?.discount?.(this.content.responses);
  }

  get moreLink(): MoreLink | undefined {
    return this.block.moreLink?.(this.content.responses);
  }
}
