import { Component, EventEmitter, Input, OnInit, Output } from '@angular/core';
import { SearchCond } from '../../../core/search/search-cond';

/** A product list inside a navigation tab of the home page, whose content element it scrolls. */
@Component({ selector: 'app-product-list-home', template: '' })
export class ProductListHomeComponent implements OnInit {
  @Input({ required: true }) searchCond!: SearchCond;

  /** Once, at the start: what pulling the page down runs. The promise ends when the list has started to load. */
  @Output() readonly registerRefresh = new EventEmitter<() => Promise<boolean>>();
  /** Once, at the start: what choosing the tab again runs. */
  @Output() readonly listRefresh = new EventEmitter<() => void>();

  ngOnInit(): void {
    this.registerRefresh.emit(async () => true);
    this.listRefresh.emit(() => undefined);
  }
}
