import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PageArguments } from '../../../core/page-arguments';
import { CategoryItem } from '../../../core/records/category';
import { AreaType } from '../../../core/search/area-type';
import { openPage } from '../../../core/util/open-page';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { TileNameComponent } from '../../../shared/tile-name/tile-name.component';

/** Link to the products of a category. Without `siblings`, only the picture is visible: the heading above shows the name. */
@Component({
  selector: 'app-category-tile',
  imports: [LazyImageDirective, TileNameComponent],
  template: `
    <button type="button" (click)="open()">
      <span class="zv-pic"><img [data-original]="category.imageUrl" alt="" /></span>
      <zv-tile-name [class.zv-told]="!siblings" [name]="category.name" />
    </button>
  `,
  styleUrl: './category-tile.component.css',
})
export class CategoryTileComponent {
  @Input({ required: true }) category!: CategoryItem;
  /** Categories to which the customer can switch in the product list. */
  @Input() siblings?: CategoryItem[];
  /** Whether to show the second storefront. */
  @Input() isSelected = false;

  private readonly navCtrl = inject(NavController);
  private readonly pageArguments = inject(PageArguments);

  /** Opens the product list of the category, with `siblings` above it. */
  open(): void {
    const { id, name } = this.category;
    openPage(this.navCtrl, `product-list/${Date.now()}`, {
      searchCond: JSON.stringify({ categoryId: id, areaType: AreaType.NormalArea }),
      name,
      brotherCats: this.siblings && this.pageArguments.store(this.siblings),
      isSelected: this.isSelected ? 'true' : undefined,
    });
  }
}
