import { provideHttpClient } from '@angular/common/http';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Subject } from 'rxjs';
import { PageArguments } from '../../../core/page-arguments';
import { FilterFacets, ProductListResult } from '../../../core/records/product-list';
import { ProductRest } from '../../../core/rest/product-rest';
import { SearchCond } from '../../../core/search/search-cond';
import { ToastHelper } from '../../../core/toast-helper';
import { BackService } from '../../../shared/navigation/back.service';
import { FilterArguments } from '../shared/product-feed/filter-arguments';
import { FilterPage } from './filter.page';

const value = (id: number, name: string, group = false) => ({ id, name, group, count: 9, on: false });
const filter = {
  categories: [1, 2, 3, 4, 5].map((id) => ({ id, name: `Category ${id}`, productQty: 9, on: false, subList: [] })),
  offers: { vals: [{ id: 1, name: 'New Arrivals', on: false }] },
  protections: [{ protectionType: 2, protectionName: 'Lead Free', productQty: 9, on: false }],
  properties: [
    { id: 11, name: 'Color', on: true, vals: [value(111, 'Blue', true), value(112, 'Red', true)] },
    { id: 12, name: 'Shape', on: true, vals: [value(121, 'Round'), value(122, 'Cube')] },
    { id: 143, name: 'Supplier', on: true, vals: [value(7, 'Brightseed'), value(8, 'Fernlight')] },
  ],
} as unknown as FilterFacets;

let fixture: ComponentFixture<FilterPage>;
let screen: HTMLElement;
let filterArguments: FilterArguments;
let requests: { query: SearchCond; response: Subject<ProductListResult> }[];
const callback = vi.fn();
const doBack = vi.fn();

function open(query: Partial<SearchCond> = {}, unfiltered: Partial<SearchCond> = {}): void {
  filterArguments = {
    productPageInfo: { page: { datas: [], page: 1, size: 20, total: 40 }, filter },
    searchCond: Object.assign(new SearchCond(), query),
    orSearchCond: Object.assign(new SearchCond(), unfiltered),
    callback,
  };
  show(TestBed.inject(PageArguments).store(filterArguments));
}

function show(key?: string): void {
  TestBed.inject(ActivatedRoute).snapshot.queryParams = { visit: key };
  fixture = TestBed.createComponent(FilterPage);
  screen = fixture.nativeElement;
  fixture.detectChanges();
}

const buttons = () => [...screen.querySelectorAll<HTMLElement>('button')];
const button = (text: string, nth = 0) => buttons().filter((each) => each.textContent!.trim().startsWith(text))[nth];
const chosen = () => [...screen.querySelectorAll('.zv-chip.on')].map((chip) => chip.textContent!.trim());
const textOf = (selector: string) => screen.querySelector(selector)!.textContent!.replace(/\s+/g, ' ').trim();
const title = () => textOf('h1');
const applyButtonText = () => textOf('.zv-foot .main');

function tap(...texts: string[]): void {
  for (const text of texts) button(text).click();
  fixture.detectChanges();
}

function respond(total: number, request = requests.at(-1)!): void {
  request.response.next({ page: { datas: [], page: 1, size: 20, total }, filter });
  fixture.detectChanges();
}

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  requests = [];
  const list = (query: SearchCond) => {
    const response = new Subject<ProductListResult>();
    requests.push({ query: structuredClone(query), response });
    return response;
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideIonicAngular(),
      { provide: ActivatedRoute, useValue: { snapshot: {} } },
      { provide: ProductRest, useValue: { list } },
      { provide: BackService, useValue: { doBack } },
    ],
  });
  Element.prototype.scrollIntoView = vi.fn();
});

it('shows the data of the list, counts each choice, and changes the query of the list only after "Apply"', () => {
  open({ keyword: 'glass', page: 3, categoryId: 2, minprice: 1 });
  expect([title(), applyButtonText()]).toEqual(['Filter 40 Result(s)', 'Apply']);
  respond(39);
  expect(applyButtonText()).toBe('Apply 39 Result(s)');

  tap('Blue', 'Round', 'Brightseed', 'New Arrivals', 'Lead Free', 'In Stock');
  respond(5);
  const choices = {
    categoryId: 2,
    minprice: 1,
    propertyValueGroups: { 11: [111] },
    propertyValueGroupObjs: [{ id: 111, name: 'Blue', pvId: 11 }],
    propertyValues: { 12: [121] },
    propertyValueObjs: [{ id: 121, name: 'Round', pvId: 12 }],
    supplierId: [7],
    supplierListName: ['Brightseed'],
    sort: 11,
    propertyOffers: [1],
    propertyOfferObjs: [{ id: 1, name: 'New Arrivals' }],
    protectionType: 2,
    inStore: 1,
  };
  expect(requests.at(-1)!.query).toMatchObject({ ...choices, keyword: 'glass', onlyFilter: true, needFilter: true });
  expect(chosen()).toEqual(['New Arrivals', 'In Stock', 'Lead Free (9)', 'Blue (9)', 'Round (9)', 'Brightseed (9)']);
  expect(filterArguments.searchCond).toEqual({
    ...new SearchCond(),
    keyword: 'glass',
    page: 3,
    categoryId: 2,
    minprice: 1,
  });

  tap('Round', 'Brightseed');
  tap('Apply', 'Apply');
  button('Apply', 2).click();
  button('Apply', 2).click();
  expect([doBack, callback].map((called) => called.mock.calls.length)).toEqual([1, 1]);
  expect(callback.mock.lastCall![0]).toMatchObject({
    ...choices,
    ...{ propertyValues: {}, propertyValueObjs: [], supplierId: [], supplierListName: [] },
    ...{ keyword: 'glass', page: 3, onlyFilter: false, noRecord: true },
  });
});

it('names each chosen supplier if the list was opened for one of them by its id', () => {
  open({ supplierId: [7] });
  respond(40);
  tap('Fernlight');
  expect(requests.at(-1)!.query).toMatchObject({ supplierId: [7, 8], supplierListName: ['Brightseed', 'Fernlight'] });
});

it('works when a choice leaves no properties to filter by', () => {
  open();
  tap('Blue');
  requests
    .at(-1)!
    .response.next({ page: { datas: [], page: 1, size: 20, total: 1 }, filter: { ...filter, properties: undefined } });
  vi.runAllTimers();
  fixture.detectChanges();
  expect([applyButtonText(), button('Red')]).toEqual(['Apply 1 Result(s)', undefined]);
});

it('shows only the count for the latest choices', () => {
  open();
  tap('Blue');
  const [first, second] = requests;
  tap('Round');
  respond(3);
  respond(30, first);
  respond(20, second);
  expect(applyButtonText()).toBe('Apply 3 Result(s)');
  requests.at(-1)!.response.complete();
  tap('Red');
  requests.at(-1)!.response.error({ fatal: true });
  fixture.detectChanges();
  expect([applyButtonText(), chosen()]).toEqual(['Apply', ['Blue (9)', 'Red (9)', 'Round (9)']]);
  tap('Red');
  requests.at(-1)!.response.next(null as unknown as ProductListResult);
  fixture.detectChanges();
  expect([applyButtonText(), screen.querySelector('ion-spinner')]).toEqual(['Apply', null]);
});

it('hides the count when a discount was chosen but not applied', () => {
  open();
  tap('20~40%');
  respond(40);
  expect([title(), applyButtonText(), requests.length]).toEqual(['Filter', 'Apply', 1]);
  button('Apply').click();
  respond(0);
  expect([applyButtonText(), requests[1].query.discountType]).toEqual(['Apply 0 Result(s)', 1]);
});

it('resets to the choices from when the filter screen was first opened', () => {
  const choice = { propertyValues: { 12: [122] }, propertyValueObjs: [{ id: 122, name: 'Cube' }] };
  const start = { keyword: 'glas', categoryId: 2, ...choice };
  open({ ...start, minprice: 5, discountType: 1, supplierId: [7], inStore: 1, sort: 11 }, start);
  tap('Blue');
  button('Reset', 2).click();
  const { minprice, discountType, supplierId, ...query } = requests.at(-1)!.query;
  expect([minprice, discountType, supplierId]).toEqual([undefined, undefined, undefined]);
  expect(query).toMatchObject({ ...start, inStore: 0, sort: 8, isSelected: null, propertyValueGroups: {} });
  respond(0);
  expect([requests.length, applyButtonText()]).toEqual([3, 'Apply 0 Result(s)']);
  expect(chosen()).toEqual(['Cube (9)']);
});

it('resets the choices and shows a message when no product matches', () => {
  const showToast = vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  open({ minprice: 5 });
  tap('Blue');
  respond(0);
  expect(showToast).toHaveBeenCalledTimes(1);
  expect([chosen(), requests.at(-1)!.query.minprice]).toEqual([[], undefined]);
  respond(959);
  expect(applyButtonText()).toBe('Apply 959 Result(s)');
});

it('shows the first four categories until a tap on "Show More"', () => {
  open();
  expect(button('Category 5')).toBeUndefined();
  tap('Show More');
  tap('Category 5');
  expect(requests.at(-1)!.query.categoryId).toBe(5);
});

it.each([
  [180, 0],
  [181, 3],
])('with values of a height of %i px, folds the lists of %i properties', (height, folded) => {
  vi.spyOn(Element.prototype, 'scrollHeight', 'get').mockReturnValue(height);
  open();
  vi.advanceTimersByTime(1);
  fixture.detectChanges();
  expect(screen.querySelectorAll('app-filter-fold app-fold-button')).toHaveLength(folded);
});

it('offers only the way back when it was opened without a list', () => {
  show();
  expect(requests).toEqual([]);
  tap('Back');
  expect(doBack).toHaveBeenCalledTimes(1);
});
