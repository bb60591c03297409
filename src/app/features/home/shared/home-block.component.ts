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

/** One block of the home tab: its head, and products in a row or pictures in a field. Until they come, their shape. */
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
  /** Its products could not be loaded. */
  @Input() hasFailed = false;
  @Output() readonly retry = new EventEmitter<void>();

  /** So many cards of a row; the others are made when the customer begins to swipe. */
  readonly firstCardCount = 3;

  readonly content = inject(HomeContent);
  readonly links = inject(HomeLinks);
  readonly actions = inject(ProductActions);

  get strip(): ProductStrip | undefined {
    return 'kind' in this.block ? this.block : undefined;
  }

  get tiles(): AdTiles | undefined {
    return 'perRow' in this.block ? this.block : undefined;
  }

  get products(): ProductCard[] | undefined {
    return this.strip?.products(this.content.responses)?.filter(isRenderable);
  }

  get ads(): HomeAd[] | undefined {
    return this.tiles?.ads(this.content.responses);
  }

  get discount(): number | undefined {
    return this.strip?.discount?.(this.content.responses);
  }

  get more(): MoreLink | undefined {
    return this.block.more?.(this.content.responses);
  }
}
