import { Component, inject, Input } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { CatFilterOption } from '../../../../core/records/category';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ItemSearchComponent } from '../../../../shared/item-search/item-search.component';
import { ListPager } from '../../../../shared/list-pager';
import { openCategoryFilter } from '../category-filter/cat-filter.component';
import { ItemQuery } from './product-pager';

/** Search field for a list, with a category filter if the list has categories. */
@Component({
  selector: 'app-item-query',
  imports: [AppSharedModule, ItemSearchComponent],
  template: `
    <zv-item-search (searched)="pager.updateQuery({ text: $event })" />
    <ng-content />
    @if (categories?.length) {
      <button type="button" (click)="chooseCategory()">
        <span>{{ pager.query.category.name ?? ('All Categories' | zvtranslate) }}</span>
        <zv-icon class="xs" name="caret-down" />
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--zv-2);
      width: 100%;
      min-height: var(--zv-strip);
      padding: 0 var(--zv-4);
      text-align: left;
      border-bottom: 1px solid var(--zv-line);
      background: var(--zv-card);
    }
  `,
})
export class ItemQueryComponent<T> {
  @Input({ required: true }) pager!: ListPager<T, ItemQuery>;
  @Input() categories?: CatFilterOption[];

  private readonly modalCtrl = inject(ModalController);

  async chooseCategory(): Promise<void> {
    const category = await openCategoryFilter(this.modalCtrl, this.categories, this.pager.query.category);
    if (category) this.pager.updateQuery({ category });
  }
}
