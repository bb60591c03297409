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
    { id: 143, name: 'Supplier', on: true, vals: [value(7, 'Brightseed')] },
  ],
} as unknown as FilterFacets;

let fixture: ComponentFixture<FilterPage>;
let screen: HTMLElement;
let visit: FilterArguments;
let asked: { query: SearchCond; answer: Subject<ProductListResult> }[];
const callback = vi.fn();
const doBack = vi.fn();

function open(query: Partial<SearchCond> = {}, start: Partial<SearchCond> = {}): void {
  visit = {
    productPageInfo: { page: { datas: [], page: 1, size: 20, total: 40 }, filter },
    searchCond: Object.assign(new SearchCond(), query),
    orSearchCond: Object.assign(new SearchCond(), start),
    isSelected: false,
    callback,
  };
  show(TestBed.inject(PageArguments).store(visit));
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
const main = () => textOf('.zv-foot .main');

function tap(...texts: string[]): void {
  for (const text of texts) button(text).click();
  fixture.detectChanges();
}

function answer(total: number, count = asked.at(-1)!): void {
  count.answer.next({ page: { datas: [], page: 1, size: 20, total }, filter });
  fixture.detectChanges();
}

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  asked = [];
  const list = (query: SearchCond) => {
    const answer = new Subject<ProductListResult>();
    asked.push({ query: structuredClone(query), answer });
    return answer;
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

it('shows what the list knows, counts each choice and changes the list only when applied', () => {
  open({ keyword: 'glass', page: 3, categoryId: 2, minprice: 1 });
  expect([title(), main()]).toEqual(['Filter 40 Result(s)', 'Apply']);
  answer(39);
  expect(main()).toBe('Apply 39 Result(s)');

  tap('Blue', 'Round', 'Brightseed', 'New Arrivals', 'Lead Free', 'In Stock');
  answer(5);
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
  expect(asked.at(-1)!.query).toMatchObject({ ...choices, keyword: 'glass', onlyFilter: true, needFilter: true });
  expect(chosen()).toEqual(['New Arrivals', 'In Stock', 'Lead Free (9)', 'Blue (9)', 'Round (9)', 'Brightseed (9)']);
  expect(visit.searchCond).toEqual({ ...new SearchCond(), keyword: 'glass', page: 3, categoryId: 2, minprice: 1 });

  tap('Round', 'Brightseed');
  tap('Apply', 'Apply');
  button('Apply', 2).click();
  button('Apply', 2).click();
  expect([doBack, callback].map((called) => called.mock.calls.length)).toEqual([1, 1]);
  expect(visit.searchCond).toMatchObject({
    ...choices,
    ...{ propertyValues: {}, propertyValueObjs: [], supplierId: [], supplierListName: [] },
    ...{ keyword: 'glass', page: 3, onlyFilter: false, noRecord: true },
  });
});

it('goes on when a choice leaves nothing to tell the products apart by', () => {
  open();
  tap('Blue');
  asked
    .at(-1)!
    .answer.next({ page: { datas: [], page: 1, size: 20, total: 1 }, filter: { ...filter, properties: undefined } });
  vi.runAllTimers();
  fixture.detectChanges();
  expect([main(), button('Red')]).toEqual(['Apply 1 Result(s)', undefined]);
});

it('counts only the newest choices', () => {
  open();
  tap('Blue');
  const [first, second] = asked;
  tap('Round');
  answer(3);
  answer(30, first);
  answer(20, second);
  expect(main()).toBe('Apply 3 Result(s)');
  asked.at(-1)!.answer.complete();
  tap('Red');
  asked.at(-1)!.answer.error({ fatal: true });
  fixture.detectChanges();
  expect([main(), chosen()]).toEqual(['Apply', ['Blue (9)', 'Red (9)', 'Round (9)']]);
  tap('Red');
  asked.at(-1)!.answer.next(null as unknown as ProductListResult);
  fixture.detectChanges();
  expect([main(), screen.querySelector('ion-spinner')]).toEqual(['Apply', null]);
});

it('shows no count that a discount or a typed price has overtaken', () => {
  open();
  tap('20~40%');
  answer(40);
  expect([title(), main(), asked.length]).toEqual(['Filter', 'Apply', 1]);
  button('Apply').click();
  answer(0);
  expect([main(), asked[1].query.discountType]).toEqual(['Apply 0 Result(s)', 1]);
});

it('resets to the choices that the list started with', () => {
  const start = { categoryId: 2, propertyValues: { 12: [122] }, propertyValueObjs: [{ id: 122, name: 'Cube' }] };
  open({ ...start, keyword: 'glas', minprice: 5, discountType: 1, supplierId: [7], inStore: 1, sort: 11 }, start);
  tap('Blue');
  button('Reset', 2).click();
  const { minprice, discountType, supplierId, ...query } = asked.at(-1)!.query;
  expect([minprice, discountType, supplierId]).toEqual([undefined, undefined, undefined]);
  expect(query).toMatchObject({ ...start, keyword: 'glas', inStore: 0, sort: 8, propertyValueGroups: {} });
  answer(0);
  expect([asked.length, main()]).toEqual([3, 'Apply 0 Result(s)']);
  expect(chosen()).toEqual(['Cube (9)']);
});

it('goes back to the start, and says so, when a choice leaves nothing', () => {
  const say = vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  open({ minprice: 5 });
  tap('Blue');
  answer(0);
  expect(say).toHaveBeenCalledTimes(1);
  expect([chosen(), asked.at(-1)!.query.minprice]).toEqual([[], undefined]);
  answer(959);
  expect(main()).toBe('Apply 959 Result(s)');
});

it('shows the first four categories until it is asked for more', () => {
  open();
  expect(button('Category 5')).toBeUndefined();
  tap('Show More');
  tap('Category 5');
  expect(asked.at(-1)!.query.categoryId).toBe(5);
});

it.each([
  [180, 0],
  [181, 3],
])('clips the values of a property that are %i px high', (height, folded) => {
  vi.spyOn(Element.prototype, 'scrollHeight', 'get').mockReturnValue(height);
  open();
  vi.advanceTimersByTime(1);
  fixture.detectChanges();
  expect(screen.querySelectorAll('app-filter-fold app-fold-button')).toHaveLength(folded);
});

it('leads back when no list has lent it anything', () => {
  show();
  expect(asked).toEqual([]);
  tap('Back');
  expect(doBack).toHaveBeenCalledTimes(1);
});
