import { Component, EventEmitter, inject, Input, OnInit, Output } from '@angular/core';
import { SearchCond } from '../../../core/search/search-cond';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { FeedHeadComponent } from '../../catalogue/shared/product-feed/feed-head.component';
import { NoResultComponent } from '../../catalogue/shared/product-feed/no-result.component';
import { ProductFeed } from '../../catalogue/shared/product-feed/product-feed';
import { ProductFeedComponent } from '../../catalogue/shared/product-feed/product-feed.component';

/** Limits the memory: the lists of all opened tabs stay loaded. */
const MAX_ROWS = 500;

/** A product list in a navigation tab of the home page. The page scrolls, not the list. */
@Component({
  selector: 'app-product-list-home',
  imports: [FeedHeadComponent, NoResultComponent, NotificationComponent, ProductFeedComponent],
  providers: [ProductFeed],
  template: `
    <app-notification [position]="0" [showNotification]="true" />
    <app-feed-head />
    <app-product-feed confirmByToast />
    @if (feed.pager.isEmpty) {
      <app-no-result />
    }
  `,
})
export class ProductListHomeComponent implements OnInit {
  @Input({ required: true }) searchCond!: SearchCond;

  /** Emits the callback for a pull-to-refresh. Its promise doesn't wait for the list. */
  @Output() readonly registerRefresh = new EventEmitter<() => Promise<boolean>>();
  /**
   * Emits the callback for when the tab is selected again. If no filter options are left, the callback removes the chosen
   * filters and reloads the list.
   */
  @Output() readonly listRefresh = new EventEmitter<() => void>();

  readonly feed = inject(ProductFeed);

  /** Loads the list, and emits the callbacks for a pull-to-refresh and for when the tab is selected again. */
  ngOnInit(): void {
    this.feed.searchCond = this.searchCond;
    this.feed.maxRows = MAX_ROWS;
    this.registerRefresh.emit(() => this.refresh());
    this.listRefresh.emit(() => this.feed.resetIfNoFiltersLeft());
    this.feed.reload('first-load');
  }

  private async refresh(): Promise<boolean> {
    this.feed.refresh();
    return true;
  }
}
