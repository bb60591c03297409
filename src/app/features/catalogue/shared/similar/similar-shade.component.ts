import { Component, inject, Input } from '@angular/core';
import { ProductCard } from '../../../../core/records/product-card';
import { AppSharedModule } from '../../../../shared/app-shared';
import { SimilarSearch } from './similar-search.service';

/** Dark overlay with the button "Find Similar". A tap beside the button closes the overlay. */
@Component({
  selector: 'app-similar-shade',
  imports: [AppSharedModule],
  template: `
    <button type="button" class="shade" [attr.aria-label]="'close' | zvtranslate" (click)="close()">
      <zv-icon name="close-outline" />
    </button>
    <button type="button" class="search" (click)="search()">
      <zv-icon class="s" name="scan-outline" />
      <span class="zv-wrap">{{ 'Find Similar' | zvtranslate }}</span>
    </button>
  `,
  styleUrl: './similar-shade.component.css',
})
export class SimilarShadeComponent {
  @Input({ required: true }) product!: ProductCard;

  private readonly similar = inject(SimilarSearch);

  close(): void {
    this.product.similarShow = false;
  }

  /** Closes the overlay and searches for products that look like this one. */
  search(): void {
    this.close();
    this.similar.searchByPicture(this.product.base.image);
  }
}
