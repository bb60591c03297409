import { Component, Input, OnChanges } from '@angular/core';
import { CategoryItem } from '../../../core/records/category';
import { FoldButtonComponent } from '../shared/fold-button.component';
import { CategoryTileComponent } from './category-tile.component';

/** Two rows of three tiles. */
const FOLDED_TILE_COUNT = 6;

/** The third-level categories below a second-level one. */
@Component({
  selector: 'app-new-sub-category',
  imports: [CategoryTileComponent, FoldButtonComponent],
  template: `
    <div class="tiles">
      @for (category of tiles; track category.id) {
        <app-category-tile [category]="category" [siblings]="tempCategories" [isSelected]="isSelected" />
      }
    </div>
    @if (tempCategories.length > foldedTileCount) {
      <app-fold-button [(folded)]="showMore" />
    }
  `,
  styleUrl: './tiles.css',
})
export class NewSubCategoryComponent implements OnChanges {
  /** Id of the second-level category. */
  @Input({ required: true }) catId!: number;
  /** All categories of the department. */
  @Input() allCategories: CategoryItem[] = [];
  /** Whether to show the second storefront. */
  @Input() isSelected = false;

  /** The third-level categories below `catId`. */
  tempCategories: CategoryItem[] = [];
  /** Whether only the first tiles are shown, in spite of the name. */
  showMore = true;
  readonly foldedTileCount = FOLDED_TILE_COUNT;

  get tiles(): CategoryItem[] {
    return this.showMore ? this.tempCategories.slice(0, FOLDED_TILE_COUNT) : this.tempCategories;
  }

  ngOnChanges(): void {
    this.tempCategories = this.allCategories.filter(({ parentId }) => parentId === this.catId);
  }
}
