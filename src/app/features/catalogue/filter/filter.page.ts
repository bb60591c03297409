import { Component, ElementRef, inject, NgZone, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { focusHeading } from '../../../core/focus-heading';
import { rejectEmpty } from '../../../core/http/http-error';
import { PageArguments } from '../../../core/page-arguments';
import {
  FilterCategoryNode,
  FilterFacets,
  FilterOffer,
  FilterProperty,
  FilterPropertyValue,
  FilterProtection,
} from '../../../core/records/product-list';
import { EMPTY_LIST_PAGE } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { SearchCond } from '../../../core/search/search-cond';
import { ObjectUtils } from '../../../core/util/object-utils';
import { BasePage } from '../../../shared/base/base-page';
import { BackService } from '../../../shared/navigation/back.service';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { LatestRequest } from '../../../shared/request-guards';
import { TileNameComponent } from '../../../shared/tile-name/tile-name.component';
import { FoldButtonComponent } from '../shared/fold-button.component';
import { FilterArguments } from '../shared/product-feed/filter-arguments';
import { ChoiceDirective } from './choice.directive';
import { FilterFoldComponent } from './filter-fold.component';
import { copyQuery, hasValue, toggleOffer, toggleValue } from './filter-query';
import { FilterRangeComponent } from './filter-range.component';
import { clampMaxDiscount, clampMaxPrice, clampMinDiscount, clampMinPrice } from './filter-ranges';

/** Markers of the fixed sections, all negative. The marker of a property is its index. */
enum Section {
  /** Offers, products in stock and products with good reviews. */
  ShowOnly = -2,
  Discount = -4,
  Price = -3,
  Category = -1,
  /** Eco compliances, `protections` in the server's data. */
  Eco = -5,
}

/** Predefined discount ranges. The index is the `discountType`. */
const DISCOUNTS = ['All On Sale', '20~40%', '40~60%', '60%+'];

const CATEGORIES_WHEN_FOLDED = 4;

/** Ignore scroll events for this long after a tap on a section, while the page scrolls there. */
const SECTION_SCROLL_MS = 1000;

/** Filter screen of a product list. Shows how many products match the choices. */
@Component({
  selector: 'app-filter',
  imports: [
    ...PAGE_IMPORTS,
    ChoiceDirective,
    FilterFoldComponent,
    FilterRangeComponent,
    FoldButtonComponent,
    IonSpinner,
    TileNameComponent,
  ],
  templateUrl: './filter.page.html',
  styleUrls: ['../shared/rail.css', './filter.page.css'],
})
export class FilterPage extends BasePage implements OnInit {
  readonly section = Section;
  readonly discounts = DISCOUNTS;
  readonly hasValue = hasValue;

  /** Data that the product list has stored for this visit. Undefined if the page was opened by its URL alone. */
  readonly filterArguments = inject(PageArguments).find<FilterArguments>(
    inject(ActivatedRoute).snapshot.queryParams['visit'],
  );
  /** Copy of the list's query with the current choices. */
  searchCond = copyQuery(this.filterArguments?.searchCond ?? new SearchCond());
  /** Filters from which the customer can choose. */
  filter?: FilterFacets;
  /** Number of matching products when they were last counted. */
  total = 0;
  isCounting = false;
  /** Whether `total` belongs to the current choices. */
  isCounted = false;
  /** Marker of the section in view. */
  num: number = Section.ShowOnly;
  /** Whether only the first categories are shown, in spite of the name. */
  showMore = true;

  private readonly productRest = inject(ProductRest);
  private readonly back = inject(BackService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly latestCount = new LatestRequest();
  private isApplied = false;
  /** In milliseconds since 1970. */
  private ignoreScrollUntil = 0;

  constructor() {
    super();
    const zone = inject(NgZone);
    const onScroll = (scroll: Event) => {
      const list = scroll.target as HTMLElement;
      // `.beside` contains the sections
      if (!list.matches('.beside') || Date.now() < this.ignoreScrollUntil) return;
      const marker = markerInView(list);
      if (marker !== this.num) zone.run(() => (this.num = marker));
    };
    // outside the zone, to avoid change detection with each scroll event
    zone.runOutsideAngular(() => this.element.addEventListener('scroll', onScroll, { capture: true, passive: true }));
    this.onSessionChange(() => this.filterArguments && this.update(/* acceptsZero */ true));
  }

  get sections(): { marker: number; name: string }[] {
    const { protections, properties } = this.filter ?? {};
    return [
      { marker: Section.ShowOnly, name: 'Show Only'.zvtranslate() },
      { marker: Section.Discount, name: 'Discount Range'.zvtranslate() },
      { marker: Section.Price, name: 'Price Range'.zvtranslate() },
      { marker: Section.Category, name: 'Category'.zvtranslate() },
      ...(protections?.length ? [{ marker: Section.Eco, name: 'Eco Compliance'.zvtranslate() }] : []),
      ...(properties ?? []).map(({ name }, marker) => ({ marker, name })),
    ];
  }

  get categories(): FilterCategoryNode[] {
    const categories = this.filter?.categories ?? [];
    return this.showMore ? categories.slice(0, CATEGORIES_WHEN_FOLDED) : categories;
  }

  get hasMoreCategories(): boolean {
    return (this.filter?.categories?.length ?? 0) > CATEGORIES_WHEN_FOLDED;
  }

  /** Shows the filters and the count that the product list has loaded, then updates both. */
  ngOnInit(): void {
    if (!this.filterArguments) return;
    this.showListResult();
    this.update();
  }

  goBack(): void {
    void this.back.doBack();
  }

  /**
   * Scrolls to a section and marks it in the navigation. If `block` is 'start', also focuses its heading.
   * @param marker a `Section` or the index of a property
   */
  scrollIntoFilter(marker: number, block: ScrollLogicalPosition = 'start'): void {
    this.num = marker;
    this.ignoreScrollUntil = Date.now() + SECTION_SCROLL_MS;
    const section = this.element.querySelector(`[data-marker="${marker}"]`);
    section?.scrollIntoView({ behavior: 'smooth', block });
    if (section && block === 'start') focusHeading(section);
  }

  /** Toggles an offer, and counts the products. */
  selectOffer(offer: FilterOffer): void {
    toggleOffer(this.searchCond, offer);
    this.update();
  }

  /** Toggles the filter "In Stock", and counts the products. */
  toInStock(): void {
    this.searchCond.inStore = this.searchCond.inStore ? 0 : 1;
    this.update();
  }

  /** Toggles the filter "4+ Star Items", and counts the products. */
  toStarItems(): void {
    this.searchCond.fiveStarProduct = this.searchCond.fiveStarProduct ? 0 : 1;
    this.update();
  }

  /** Corrects the typed minimum discount, and deselects the predefined range. */
  validateMinDiscount(): void {
    const { startDiscount, endDiscount } = this.searchCond;
    if (startDiscount == null) return;
    Object.assign(this.searchCond, {
      discountType: undefined,
      startDiscount: clampMinDiscount(startDiscount, endDiscount),
    });
  }

  /** Corrects the typed maximum discount, and deselects the predefined range. */
  validateMaxDiscount(): void {
    const { startDiscount, endDiscount } = this.searchCond;
    if (endDiscount == null) return;
    Object.assign(this.searchCond, {
      discountType: undefined,
      endDiscount: clampMaxDiscount(endDiscount, startDiscount),
    });
  }

  /**
   * Selects or deselects a predefined discount, and clears a typed one. Hides the outdated number of products.
   * @param type index in `DISCOUNTS`
   */
  onFilterSelect(type: number): void {
    const discountType = this.searchCond.discountType === type ? undefined : type;
    Object.assign(this.searchCond, { discountType, startDiscount: undefined, endDiscount: undefined });
    this.invalidateCount();
  }

  /** Removes the discount filter, and counts the products. */
  resetDiscount(): void {
    Object.assign(this.searchCond, { discountType: undefined, startDiscount: undefined, endDiscount: undefined });
    this.update();
  }

  /** Counts the products with the chosen discount. */
  applyDiscount(): void {
    this.update(/* acceptsZero */ true);
  }

  validateMinPrice(): void {
    this.searchCond.minprice = clampMinPrice(this.searchCond.minprice, this.searchCond.maxprice);
  }

  validateMaxPrice(): void {
    this.searchCond.maxprice = clampMaxPrice(this.searchCond.maxprice, this.searchCond.minprice);
  }

  /** Removes the price range, and counts the products. */
  resetPrice(): void {
    Object.assign(this.searchCond, { minprice: undefined, maxprice: undefined });
    this.update();
  }

  /** Counts the products in the typed price range. */
  applyPrice(): void {
    this.update(/* acceptsZero */ true);
  }

  /** Hides the number of products, and cancels a pending count. */
  invalidateCount(): void {
    this.latestCount.cancel();
    this.isCounting = this.isCounted = false;
  }

  /** Selects a category, and counts its products. */
  selectCategory({ id }: FilterCategoryNode): void {
    this.searchCond.categoryId = id;
    this.update();
  }

  /**
   * Selects a single eco compliance, or deselects it, and keeps the section in view. Counts the products: if there are none,
   * resets all choices.
   */
  chooseProtection({ protectionType }: FilterProtection): void {
    this.searchCond.protectionType = this.searchCond.protectionType === protectionType ? 0 : protectionType;
    this.update();
    this.scrollIntoFilter(Section.Eco, 'nearest');
  }

  /** Toggles a value of a property, and counts the products. */
  chooseFilter(value: FilterPropertyValue, property: FilterProperty): void {
    toggleValue(this.searchCond, property, value);
    this.update(/* acceptsZero */ false, property.id);
  }

  /** Restores the choices from when the screen was first opened, includes both storefronts, and counts the products. */
  reset(): void {
    const unfiltered = copyQuery(this.filterArguments!.orSearchCond);
    this.searchCond = Object.assign(unfiltered, { isSelected: null, productType: 0 });
    this.showListResult();
    this.update(/* acceptsZero */ true);
  }

  /** Returns to the list and loads it with the choices. */
  apply(): void {
    if (this.isApplied) return;
    this.isApplied = true;
    this.goBack();
    this.filterArguments!.callback({ ...this.searchCond, noRecord: true });
  }

  /**
   * Loads the number of matching products, and the filters to choose from. If no product matches, shows a message and calls
   * `reset()`, unless `acceptsZero` is set.
   * @param propertyId property to keep in view, since the new filters may move it
   */
  private update(acceptsZero = false, propertyId?: number): void {
    this.isCounted = false;
    this.isCounting = true;
    const query = { ...this.searchCond, onlyFilter: true, needFilter: true, noRecord: true };
    const count = this.productRest.list(query).pipe(rejectEmpty());
    this.latestCount.switchTo(count).subscribe({
      next: ({ filter, page = EMPTY_LIST_PAGE }) => {
        this.isCounting = false;
        if (page.total === 0 && !acceptsZero) return this.resetAfterEmptyResult();
        this.filter = filter;
        this.total = page.total;
        this.isCounted = true;
        if (propertyId !== undefined) this.scrollToProperty(propertyId);
      },
      error: () => (this.isCounting = false),
    });
  }

  private resetAfterEmptyResult(): void {
    void this.toasts.show('Oops, seems there is no product');
    this.reset();
  }

  /** Scrolls to a property, or to the first property if it is no longer offered. */
  private scrollToProperty(propertyId: number): void {
    const index = this.filter?.properties?.findIndex(({ id }) => id === propertyId) ?? 0;
    // after the new filters are rendered
    setTimeout(() => this.scrollIntoFilter(Math.max(index, 0), 'nearest'));
  }

  /** Shows the filters and the count that the list has loaded. */
  private showListResult(): void {
    const { filter, page } = this.filterArguments!.productPageInfo ?? {};
    this.filter = filter && ObjectUtils.deepCopy(filter);
    this.total = page?.total ?? this.total;
  }
}

/** Returns the marker of the section in view: a `Section` or the index of a property. */
function markerInView(list: HTMLElement): number {
  const { scrollTop, scrollHeight, clientHeight } = list;
  // the section at this line is in view. While the list scrolls, the line moves from the top of the screen to the bottom,
  // since the last sections can't reach the top
  const linePosition = (scrollTop * scrollHeight) / (scrollHeight - clientHeight);
  const sectionsAboveLine = [...list.querySelectorAll('section')].filter(({ offsetTop }) => offsetTop <= linePosition);
  return Number(sectionsAboveLine.at(-1)?.dataset['marker'] ?? Section.ShowOnly);
}

/** Routes of the page. */
export const FilterPageModule: Routes = [{ path: '', component: FilterPage }];
