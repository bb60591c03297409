import { Component, Input, OnChanges } from '@angular/core';
import { CategoryItem } from '../../../core/records/category';
import { FoldButtonComponent } from '../shared/fold-button.component';
import { CategoryTileComponent } from './category-tile.component';

/** Number of tiles that are shown until a tap on "Show More": two rows. */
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
  /** Categories of the whole department, from which those below `catId` are shown. */
  @Input() allCategories: CategoryItem[] = [];
  /** Whether the categories belong to the second storefront. */
  @Input() isSelected = false;

  /** The third-level categories below `catId`. */
  tempCategories: CategoryItem[] = [];
  /** Whether the tiles are folded, so that "Show More" is offered. */
  showMore = true;
  readonly foldedTileCount = FOLDED_TILE_COUNT;

  get tiles(): CategoryItem[] {
    return this.showMore ? this.tempCategories.slice(0, FOLDED_TILE_COUNT) : this.tempCategories;
  }

  ngOnChanges(): void {
    this.tempCategories = this.allCategories.filter(({ parentId }) => parentId === this.catId);
  }
}
