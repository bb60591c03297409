import { provideHttpClient } from '@angular/common/http';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { defer, Subject } from 'rxjs';
import { PageArguments } from '../../../core/page-arguments';
import { CategoryItem } from '../../../core/records/category';
import { CategoryRest } from '../../../core/rest/category-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { StorageService } from '../../../core/storage/storage.service';
import { NewCategoryPage } from './new-category.page';

const category = (id: number, name: string, parentId: number | null = null, ifLeaf = 0): CategoryItem => ({
  id,
  name,
  parentId,
  ifLeaf,
  imageUrl: `${id}.webp`,
});
const roots = [category(2, 'Glass'), category(3, 'Stones')];
const stones = ['Agate', 'Jade', 'Lava', 'Onyx', 'Opal', 'Pyrite', 'Quartz'];
const tree = {
  2: [category(20, 'Lampwork', 2, 1)],
  3: [category(30, 'Round', 3), ...stones.map((name, i) => category(300 + i, name, 30, 1)), category(31, 'Chips', 3)],
};
const MINUTE_MS = 60_000;

let fixture: ComponentFixture<NewCategoryPage>;
let screen: HTMLElement;
let requests: { name: string; response: Subject<unknown> }[];
const navigateForward = vi.fn();

const requestNames = () => requests.map(({ name }) => name);
const headings = () => [...screen.querySelectorAll('h2')].map((heading) => heading.textContent);
const tiles = () => [...screen.querySelectorAll<HTMLElement>('app-category-tile button')];
const button = (text: string) =>
  [...screen.querySelectorAll('button')].find((each) => each.textContent!.includes(text))!;

function tap(text: string): void {
  button(text).click();
  fixture.detectChanges();
}

function enterPage(): void {
  requests = [];
  fixture.componentInstance.ionViewWillEnter();
  fixture.detectChanges();
}

function respond(name: string, data: unknown): void {
  requests.find((request) => request.name === name)!.response.next(data);
  requests.find((request) => request.name === name)!.response.complete();
  fixture.detectChanges();
}

function failRequest(name: string): void {
  requests.find((request) => request.name === name)!.response.error({ fatal: true });
  fixture.detectChanges();
}

function respondToAll(): void {
  respond('roots', roots);
  respond('below 2', tree[2]);
  respond('tree', tree);
}

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers({ now: 1_000_000 });
  const createRequest = (name: string) =>
    defer(() => {
      const response = new Subject<unknown>();
      requests.push({ name, response });
      return response;
    });
  const rest = {
    getRootCategories: () => createRequest('roots'),
    showAllCategories: (id: number) => createRequest(`below ${id}`),
    getAllCategories: () => createRequest('tree'),
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideIonicAngular(),
      { provide: ActivatedRoute, useValue: { snapshot: { data: {}, queryParams: {} } } },
      { provide: CategoryRest, useValue: rest },
      { provide: NavController, useValue: { navigateForward } },
    ],
  });
  fixture = TestBed.createComponent(NewCategoryPage);
  screen = fixture.nativeElement;
  enterPage();
});

it('loads all departments once, then uses the stored data until it is stale', () => {
  expect(requestNames()).toEqual(['roots', 'below 2', 'tree']);
  respondToAll();
  expect(headings()).toEqual(['Lampwork']);

  vi.advanceTimersByTime(20 * MINUTE_MS);
  enterPage();
  tap('Stones');
  expect([requestNames(), headings()]).toEqual([[], ['Round', 'Chips']]);

  vi.advanceTimersByTime(1);
  // the customer returns to the tab from a product list
  screen.parentElement!.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  expect([requestNames(), headings()]).toEqual([
    ['roots', 'below 3', 'tree'],
    ['Round', 'Chips'],
  ]);
  failRequest('below 3');
  expect(headings()).toEqual(['Round', 'Chips']);
});

it('stores the tree when the server sends the categories by level', () => {
  const all = Object.values(tree).flat();
  const isSecond = ({ parentId }: (typeof all)[0]) => roots.some(({ id }) => id === parentId);
  respond('roots', roots);
  respond('below 2', tree[2]);
  respond('tree', [roots, all.filter(isSecond), all.filter((one) => !isSecond(one))]);
  enterPage();
  tap('Stones');
  expect([requestNames(), headings(), tiles()]).toEqual([
    [],
    ['Round', 'Chips'],
    expect.objectContaining({ length: 6 }),
  ]);
});

it('shows the department that was chosen last, even if its response arrives first', () => {
  respond('roots', roots);
  tap('Stones');
  expect(requestNames()).toEqual(['roots', 'below 2', 'tree', 'roots', 'below 3']);
  respond('below 3', tree[3]);
  respond('below 2', tree[2]);
  expect(headings()).toEqual(['Round', 'Chips']);
});

it('offers to reload when there is nothing to show, and keeps the other departments available', () => {
  respond('roots', roots);
  failRequest('below 2');
  expect(screen.textContent).toContain('Loading failed.Please try again.');
  respond('tree', tree);
  tap('Reload');
  expect(headings()).toEqual(['Lampwork']);
});

it('ignores stored data in an unknown format', () => {
  new StorageService().setRootCategories('Beads');
  new StorageService().setAllCategories({ 2: 'Beads' });
  enterPage();
  respond('roots', roots);
  respond('below 2', tree[2]);
  expect(headings()).toEqual(['Lampwork']);
});

it.each([
  ['without the first department', () => respond('tree', { ...tree, 2: [] })],
  ['in the previous language', () => ((ClientInfo.instance.lang = 'de'), respond('tree', tree))],
])('does not store a tree %s', (_, receive) => {
  receive();
  expect(Object.keys(localStorage).filter((key) => key.startsWith('allCategories'))).toEqual([]);
});

it('folds long groups, and passes all siblings to the product list', () => {
  respondToAll();
  tap('Stones');
  expect(tiles()).toHaveLength(6);
  tiles()[2].click();
  const [[path, { queryParams }]] = navigateForward.mock.calls;
  expect([path, queryParams]).toEqual([
    'product-list/1000000',
    { searchCond: '{"categoryId":302,"areaType":0}', name: 'Lava', brotherCats: expect.any(String) },
  ]);
  const siblings = TestBed.inject(PageArguments).find<CategoryItem[]>(queryParams.brotherCats)!;
  expect(siblings.map(({ name }) => name)).toEqual(stones);
  tap('Show More');
  expect(tiles()).toHaveLength(7);
});

it('opens a second-level category without subcategories from its tile', () => {
  respondToAll();
  tiles()[0].click();
  const [[, { queryParams }]] = navigateForward.mock.calls;
  expect(queryParams).toEqual({ searchCond: '{"categoryId":20,"areaType":0}', name: 'Lampwork' });
});
