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
import { copyQuery, hasValue, resetQuery, toggleOffer, toggleValue, writeChoices } from './filter-query';
import { FilterRangeComponent } from './filter-range.component';
import { maxDiscount, maxPrice, minDiscount, minPrice } from './filter-ranges';

/** Markers of the sections. A property's marker is its place in the list of properties. */
enum Section {
  ShowOnly = -2,
  Discount = -4,
  Price = -3,
  Category = -1,
  Eco = -5,
}

/** Ready-made discounts by `discountType`. */
const DISCOUNTS = ['All On Sale', '20~40%', '40~60%', '60%+'];

/** How many categories a folded list shows. */
const FOLDED_CATEGORY_COUNT = 4;

/** Longer than the page takes to scroll to a section by itself. */
const SECTION_SCROLL_MS = 1000;

/** Narrows a product list. It works on a copy of the list's query and counts what each choice would leave. */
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

  /** Absent when the page was opened by its address alone. */
  readonly filterArguments = inject(PageArguments).find<FilterArguments>(
    inject(ActivatedRoute).snapshot.queryParams['visit'],
  );
  /** The query with the choices made here. The list's own changes only when they are applied. */
  searchCond = copyQuery(this.filterArguments?.searchCond ?? new SearchCond());
  filter?: FilterFacets;
  total = 0;
  isCounting = false;
  /** The total is that of the choices as they stand. */
  isCounted = false;
  /** Marker of the section in view. */
  num: number = Section.ShowOnly;
  /** The list of categories is folded. */
  showMore = true;

  private readonly productRest = inject(ProductRest);
  private readonly back = inject(BackService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly latest = new LatestRequest();
  private isApplied = false;
  private steeredUntil = 0;

  constructor() {
    super();
    const zone = inject(NgZone);
    const follow = (scroll: Event) => {
      const list = scroll.target as HTMLElement;
      if (!list.matches('.beside') || Date.now() < this.steeredUntil) return;
      const marker = markerInView(list);
      if (marker !== this.num) zone.run(() => (this.num = marker));
    };
    // a finger that scrolls must not refresh the screen with every move
    zone.runOutsideAngular(() => this.page.addEventListener('scroll', follow, { capture: true, passive: true }));
    this.onSessionChange(() => this.filterArguments && this.update(true));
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
    return this.showMore ? categories.slice(0, FOLDED_CATEGORY_COUNT) : categories;
  }

  get hasMoreCategories(): boolean {
    return (this.filter?.categories?.length ?? 0) > FOLDED_CATEGORY_COUNT;
  }

  ngOnInit(): void {
    if (!this.filterArguments) return;
    this.showLastAnswer();
    this.update();
  }

  goBack(): void {
    void this.back.doBack();
  }

  scrollIntoFilter(marker: number, block: ScrollLogicalPosition = 'start'): void {
    this.num = marker;
    this.steeredUntil = Date.now() + SECTION_SCROLL_MS;
    const part = this.page.querySelector(`[data-marker="${marker}"]`);
    part?.scrollIntoView({ behavior: 'smooth', block });
    if (part && block === 'start') focusHeading(part);
  }

  selectOffer(offer: FilterOffer): void {
    toggleOffer(this.searchCond, offer);
    this.update();
  }

  toInStock(): void {
    this.searchCond.inStore = this.searchCond.inStore ? 0 : 1;
    this.update();
  }

  toStarItems(): void {
    this.searchCond.fiveStarProduct = this.searchCond.fiveStarProduct ? 0 : 1;
    this.update();
  }

  validateMinDiscount(): void {
    const { startDiscount, endDiscount } = this.searchCond;
    if (startDiscount == null) return;
    Object.assign(this.searchCond, { discountType: undefined, startDiscount: minDiscount(startDiscount, endDiscount) });
  }

  validateMaxDiscount(): void {
    const { startDiscount, endDiscount } = this.searchCond;
    if (endDiscount == null) return;
    Object.assign(this.searchCond, { discountType: undefined, endDiscount: maxDiscount(endDiscount, startDiscount) });
  }

  /** Counted by the section's own button, as a typed range is. */
  onFilterSelect(type: number): void {
    const discountType = this.searchCond.discountType === type ? undefined : type;
    Object.assign(this.searchCond, { discountType, startDiscount: undefined, endDiscount: undefined });
    this.invalidateCount();
  }

  resetDiscount(): void {
    Object.assign(this.searchCond, { discountType: undefined, startDiscount: undefined, endDiscount: undefined });
    this.update();
  }

  applyDiscount(): void {
    this.update(true);
  }

  validateMinPrice(): void {
    this.searchCond.minprice = minPrice(this.searchCond.minprice, this.searchCond.maxprice);
  }

  validateMaxPrice(): void {
    this.searchCond.maxprice = maxPrice(this.searchCond.maxprice, this.searchCond.minprice);
  }

  resetPrice(): void {
    Object.assign(this.searchCond, { minprice: undefined, maxprice: undefined });
    this.update();
  }

  applyPrice(): void {
    this.update(true);
  }

  /** The choices have changed and nobody has counted yet. */
  invalidateCount(): void {
    this.latest.cancel();
    this.isCounting = this.isCounted = false;
  }

  selectCategory({ id }: FilterCategoryNode): void {
    this.searchCond.categoryId = id;
    this.update();
  }

  chooseProtection({ protectionType }: FilterProtection): void {
    this.searchCond.protectionType = this.searchCond.protectionType === protectionType ? 0 : protectionType;
    this.update();
    this.scrollIntoFilter(Section.Eco, 'nearest');
  }

  chooseFilter(value: FilterPropertyValue, property: FilterProperty): void {
    toggleValue(this.searchCond, property, value);
    this.update(false, property.id);
  }

  /** Back to the choices that the list started with. */
  reset(): void {
    const { searchCond, orSearchCond } = this.filterArguments!;
    this.searchCond = resetQuery(searchCond, orSearchCond);
    this.showLastAnswer();
    this.update(true);
  }

  apply(): void {
    if (this.isApplied) return;
    this.isApplied = true;
    this.goBack();
    const { searchCond, callback } = this.filterArguments!;
    writeChoices(this.searchCond, searchCond);
    searchCond.noRecord = true;
    callback();
  }

  /**
   * Counts what the choices leave. When that is nothing, the screen returns to the starting choices.
   * @param keepsNothing shows a count of 0 all the same
   * @param propertyId the property that was chosen from stays in view, though its place may change
   */
  private update(keepsNothing = false, propertyId?: number): void {
    Object.assign(this.searchCond, { onlyFilter: true, needFilter: true, noRecord: true });
    this.isCounted = false;
    this.isCounting = true;
    const count = this.productRest.list(this.searchCond).pipe(rejectEmpty());
    this.latest.switchTo(count).subscribe({
      next: ({ filter, page = EMPTY_LIST_PAGE }) => {
        this.isCounting = false;
        if (page.total === 0 && !keepsNothing) return this.startAgain();
        this.filter = filter;
        this.total = page.total;
        this.isCounted = true;
        if (propertyId !== undefined) this.keepInView(propertyId);
      },
      error: () => (this.isCounting = false),
    });
  }

  private startAgain(): void {
    void this.toasts.show('Oops, seems there is no product');
    this.reset();
  }

  private keepInView(propertyId: number): void {
    const place = this.filter?.properties?.findIndex(({ id }) => id === propertyId) ?? 0;
    // drawn first
    setTimeout(() => this.scrollIntoFilter(Math.max(place, 0), 'nearest'));
  }

  /** What the list knows shows until the first count is there. */
  private showLastAnswer(): void {
    const { filter, page } = this.filterArguments!.productPageInfo ?? {};
    this.filter = filter && ObjectUtils.deepCopy(filter);
    this.total = page?.total ?? this.total;
  }
}

/** The section at a line that sinks from the list's top to its end while the list is scrolled, so that each has its turn. */
function markerInView(list: HTMLElement): number {
  const { scrollTop, scrollHeight, clientHeight } = list;
  const line = (scrollTop * scrollHeight) / (scrollHeight - clientHeight);
  const passed = [...list.querySelectorAll('section')].filter(({ offsetTop }) => offsetTop <= line);
  return Number(passed.at(-1)?.dataset['marker'] ?? Section.ShowOnly);
}

export const FilterPageModule: Routes = [{ path: '', component: FilterPage }];
