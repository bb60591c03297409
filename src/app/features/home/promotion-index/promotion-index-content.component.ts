import { Component, EventEmitter, OnInit, Output } from '@angular/core';

/** The shop's current promotion, inside the scrolled content of a page: banners, categories, products without end. */
@Component({ selector: 'app-promotion-index-content', template: '' })
export class PromotionIndexContentComponent implements OnInit {
  /** Once, at the start: what pulling the page down runs. The promise ends with the request, however that ends. */
  @Output() readonly registerRefresh = new EventEmitter<() => Promise<void>>();

  ngOnInit(): void {
    this.registerRefresh.emit(async () => undefined);
  }
}
