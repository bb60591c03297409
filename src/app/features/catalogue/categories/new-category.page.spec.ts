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
const MINUTE = 60_000;

let fixture: ComponentFixture<NewCategoryPage>;
let screen: HTMLElement;
let asked: { name: string; answer: Subject<unknown> }[];
const navigateForward = vi.fn();

const names = () => asked.map(({ name }) => name);
const headings = () => [...screen.querySelectorAll('h2')].map((heading) => heading.textContent);
const tiles = () => [...screen.querySelectorAll<HTMLElement>('app-category-tile button')];
const button = (text: string) =>
  [...screen.querySelectorAll('button')].find((each) => each.textContent!.includes(text))!;

function tap(text: string): void {
  button(text).click();
  fixture.detectChanges();
}

function enter(): void {
  asked = [];
  fixture.componentInstance.ionViewWillEnter();
  fixture.detectChanges();
}

function answer(name: string, data: unknown): void {
  asked.find((request) => request.name === name)!.answer.next(data);
  asked.find((request) => request.name === name)!.answer.complete();
  fixture.detectChanges();
}

function fail(name: string): void {
  asked.find((request) => request.name === name)!.answer.error({ fatal: true });
  fixture.detectChanges();
}

function answerAll(): void {
  answer('roots', roots);
  answer('below 2', tree[2]);
  answer('tree', tree);
}

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers({ now: 1_000_000 });
  const ask = (name: string) =>
    defer(() => {
      const answer = new Subject<unknown>();
      asked.push({ name, answer });
      return answer;
    });
  const rest = {
    getRootCategories: () => ask('roots'),
    showAllCategories: (id: number) => ask(`below ${id}`),
    getAllCategories: () => ask('tree'),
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
  enter();
});

it('asks the shop once, then shows every department from the store until that is stale', () => {
  expect(names()).toEqual(['roots', 'below 2', 'tree']);
  answerAll();
  expect(headings()).toEqual(['Lampwork']);

  vi.advanceTimersByTime(20 * MINUTE);
  enter();
  tap('Stones');
  expect([names(), headings()]).toEqual([[], ['Round', 'Chips']]);

  vi.advanceTimersByTime(1);
  // a product list that lay above the tabs has gone
  screen.parentElement!.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  expect([names(), headings()]).toEqual([
    ['roots', 'below 3', 'tree'],
    ['Round', 'Chips'],
  ]);
  fail('below 3');
  expect(headings()).toEqual(['Round', 'Chips']);
});

it('keeps the tree also when the shop lists all categories by level', () => {
  const all = Object.values(tree).flat();
  const isSecond = ({ parentId }: (typeof all)[0]) => roots.some(({ id }) => id === parentId);
  answer('roots', roots);
  answer('below 2', tree[2]);
  answer('tree', [roots, all.filter(isSecond), all.filter((one) => !isSecond(one))]);
  enter();
  tap('Stones');
  expect([names(), headings(), tiles()]).toEqual([[], ['Round', 'Chips'], expect.objectContaining({ length: 6 })]);
});

it('shows the department that was chosen last, whichever answers first', () => {
  answer('roots', roots);
  tap('Stones');
  expect(names()).toEqual(['roots', 'below 2', 'tree', 'roots', 'below 3']);
  answer('below 3', tree[3]);
  answer('below 2', tree[2]);
  expect(headings()).toEqual(['Round', 'Chips']);
});

it('offers to load again when there is nothing to show, and the other departments stay in reach', () => {
  answer('roots', roots);
  fail('below 2');
  expect(screen.textContent).toContain('Loading failed.Please try again.');
  answer('tree', tree);
  tap('Reload');
  expect(headings()).toEqual(['Lampwork']);
});

it('asks the shop when the phone has kept something else', () => {
  new StorageService().setRootCategories('Beads');
  new StorageService().setAllCategories({ 2: 'Beads' });
  enter();
  answer('roots', roots);
  answer('below 2', tree[2]);
  expect(headings()).toEqual(['Lampwork']);
});

it.each([
  ['without the first department', () => answer('tree', { ...tree, 2: [] })],
  ['in a language that the customer has left', () => ((ClientInfo.instance.lang = 'de'), answer('tree', tree))],
])('keeps no tree %s', (_, receive) => {
  receive();
  expect(Object.keys(localStorage).filter((key) => key.startsWith('allCategories'))).toEqual([]);
});

it('folds long groups, and hands all siblings to the list', () => {
  answerAll();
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

it('opens a second-level category without siblings by its picture', () => {
  answerAll();
  tiles()[0].click();
  const [[, { queryParams }]] = navigateForward.mock.calls;
  expect(queryParams).toEqual({ searchCond: '{"categoryId":20,"areaType":0}', name: 'Lampwork' });
});
