import { Component, Input } from '@angular/core';
import { CategoryItem } from '../../../core/records/category';
import { AppSharedModule } from '../../../shared/app-shared';
import { CategoryTileComponent } from './category-tile.component';
import { NewSubCategoryComponent } from './new-sub-category.component';

/** The second-level categories of a department. Each has tiles for its subcategories, or one for itself if it has none. */
@Component({
  selector: 'app-sub-category',
  imports: [AppSharedModule, CategoryTileComponent, NewSubCategoryComponent],
  template: `
    @for (category of secondCategories; track category.id) {
      <section>
        <h2 class="zv-wrap" [innerHTML]="category.name | keepHtml"></h2>
        @if (category.ifLeaf === 0) {
          <app-new-sub-category [catId]="category.id" [allCategories]="allCategories" [isSelected]="isSelected" />
        } @else {
          <div class="tiles">
            <app-category-tile [category]="category" [isSelected]="isSelected" />
          </div>
        }
      </section>
    }
  `,
  styleUrls: ['./tiles.css', './sub-category.component.css'],
})
export class SubCategoryComponent {
  @Input() secondCategories: CategoryItem[] = [];
  /** Second- and third-level categories of the department. */
  @Input() allCategories: CategoryItem[] = [];
  /** Whether to show the second storefront. */
  @Input() isSelected = false;
}
