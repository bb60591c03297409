import { Component, EventEmitter, inject, Input, OnInit, Output } from '@angular/core';
import { SearchCond } from '../../../core/search/search-cond';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { onSessionChange } from '../../../shared/on-session-change';
import { FeedHeadComponent } from '../../catalogue/shared/product-feed/feed-head.component';
import { NoResultComponent } from '../../catalogue/shared/product-feed/no-result.component';
import { ProductFeed } from '../../catalogue/shared/product-feed/product-feed';
import { ProductFeedComponent } from '../../catalogue/shared/product-feed/product-feed.component';

/** The home page keeps every tab that was ever chosen. */
const MAX_ITEMS = 500;

/** A product list inside a navigation tab of the home page, whose content element it scrolls. */
@Component({
  selector: 'app-product-list-home',
  imports: [FeedHeadComponent, NoResultComponent, NotificationComponent, ProductFeedComponent],
  providers: [ProductFeed],
  template: `
    <app-notification [position]="0" [showNotification]="true" />
    <app-feed-head />
    <app-product-feed byToast />
    @if (feed.pager.isEmpty) {
      <app-no-result />
    }
  `,
})
export class ProductListHomeComponent implements OnInit {
  @Input({ required: true }) searchCond!: SearchCond;

  /** Once, at the start: what pulling the page down runs. The promise ends when the list has started to load. */
  @Output() readonly registerRefresh = new EventEmitter<() => Promise<boolean>>();
  /** Once, at the start: what choosing the tab again runs. */
  @Output() readonly listRefresh = new EventEmitter<() => void>();

  readonly feed = inject(ProductFeed);

  constructor() {
    onSessionChange(() => this.feed.reload('session-changed'));
  }

  ngOnInit(): void {
    this.feed.searchCond = this.searchCond;
    this.feed.maxRows = MAX_ITEMS;
    this.registerRefresh.emit(() => this.refresh());
    this.listRefresh.emit(() => this.feed.resetFiltersIfStuck());
    this.feed.reload('replace');
  }

  private async refresh(): Promise<boolean> {
    this.feed.refresh();
    return true;
  }
}
