import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectorRef, Component, DoCheck, inject, Input } from '@angular/core';
import { PlainTextPipe } from '../../../../shared/pipes/html.pipes';
import { RowCheckboxComponent } from '../../../../shared/ticks/row-checkbox.component';
import { ProductCardComponent } from '../product-card.component';
import { ProductRowComponent } from '../product-row.component';
import { Block, ROWS_PER_BLOCK } from './blocks';
import { detachWhileSkipped } from './detach-while-skipped';
import type { ProductsComponent } from './products.component';

/** A block of a product list. Its change detection pauses while it is far from the screen. */
@Component({
  selector: 'app-products-block',
  imports: [NgTemplateOutlet, PlainTextPipe, ProductCardComponent, ProductRowComponent, RowCheckboxComponent],
  templateUrl: './products-block.component.html',
  styleUrl: './products-block.component.css',
  host: { '[class.grid]': 'block.isGrid', '[class.full]': 'isFull', '[class.gone]': 'block.isRemoved' },
})
export class ProductsBlockComponent<T extends object> implements DoCheck {
  @Input({ required: true }) block!: Block<T>;
  @Input({ required: true }) list!: ProductsComponent<T>;

  private readonly reattach = detachWhileSkipped();
  private readonly changeDetector = inject(ChangeDetectorRef);
  private renderedRows?: T[];
  private renderedRevision?: number;

  /** Renders the block if its rows were replaced or reloaded, even while its change detection pauses. */
  ngDoCheck(): void {
    const { rows } = this.block;
    const { revision } = this.list.pager;
    const isReloaded = revision !== this.renderedRevision;
    this.renderedRevision = revision;
    if (rows !== this.renderedRows) this.reattach();
    // a reload has updated the rows in place: render them now, so that old data does not appear while scrolling
    else if (isReloaded) this.changeDetector.detectChanges();
    this.renderedRows = rows;
  }

  get isFull(): boolean {
    return this.block.rows.length >= ROWS_PER_BLOCK;
  }
}
