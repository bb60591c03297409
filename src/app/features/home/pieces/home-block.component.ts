import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { HomeAd } from '../../../core/records/home';
import { ProductCard } from '../../../core/records/product-card';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { isWhole } from '../../../shared/product-cards';
import { TileNameComponent } from '../../../shared/tile-name/tile-name.component';
import { ProductActions } from '../../catalogue/pieces/product-actions.service';
import { ProductCardComponent } from '../../catalogue/pieces/product-card.component';
import { More, Strip, Tiles } from '../home-blocks';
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
  @Input({ required: true }) block!: Strip | Tiles;
  /** Its products could not be loaded. */
  @Input() failed = false;
  @Output() readonly again = new EventEmitter<void>();

  /** So many cards of a row; the others are made when the customer begins to swipe. */
  readonly inSight = 3;

  readonly content = inject(HomeContent);
  readonly links = inject(HomeLinks);
  readonly actions = inject(ProductActions);

  get strip(): Strip | undefined {
    return 'kind' in this.block ? this.block : undefined;
  }

  get tiles(): Tiles | undefined {
    return 'perRow' in this.block ? this.block : undefined;
  }

  get products(): ProductCard[] | undefined {
    return this.strip?.products(this.content.answers)?.filter(isWhole);
  }

  get ads(): HomeAd[] | undefined {
    return this.tiles?.ads(this.content.answers);
  }

  get discount(): number | undefined {
    return this.strip?.discount?.(this.content.answers);
  }

  get more(): More | undefined {
    return this.block.more?.(this.content.answers);
  }
}
