import type { APIRequestContext } from '@playwright/test';
import { dateIn } from '../local-shop/dates';
import { API_KEY } from '../local-shop/shop';
import type { ProductCard } from '../src/app/core/records/product-card';
import type { ProductListResult } from '../src/app/core/records/product-list';
import { EMPTY_LIST_PAGE, type PageData } from '../src/app/core/response-state';
import type { SearchCond } from '../src/app/core/search/search-cond';
import { expect, test } from './journey';

const list = async (request: APIRequestContext, condition: Partial<SearchCond>) => {
  const answer = await request.post('/server/product/list', { headers: { 'zv-key': API_KEY }, data: condition });
  const found: ProductListResult = await answer.json();
  const page: PageData<ProductCard> = found.page ?? EMPTY_LIST_PAGE;
  return { ...found, page };
};

test('the local shop counts its goods right', async ({ request }) => {
  const condition = { categoryId: 2, sort: 1 };
  const { page, filter } = await list(request, { ...condition, needFilter: true });

  const found = page.datas!;
  for (let next = 2; (next - 1) * page.size < page.total; next++) {
    const { datas = [] } = (await list(request, { ...condition, page: next })).page;
    found.push(...datas);
  }
  expect(new Set(found.map(({ base }) => base.id)).size).toBe(page.total);
  const prices = found.map(({ price }) => price.now);
  expect(prices).toEqual([...prices].sort((a, b) => a - b));

  const [department] = filter!.categories;
  expect(department.subList!.reduce((sum, { productQty }) => sum + productQty, 0)).toBe(page.total);
  for (const { id, vals } of filter!.properties!) {
    const [{ id: value, count, group }] = vals;
    const chosen = { [group ? 'propertyValueGroups' : 'propertyValues']: { [id]: [value] } };
    expect((await list(request, { ...condition, ...chosen })).page.total, vals[0].name).toBe(count);
  }
});

test('the local shop knows every kind of search result', async ({ request }) => {
  const cases: [keyword: string, answer: Record<string, unknown>][] = [
    ['turqoise', { correctWord: 'turquoise' }],
    ['cherry', { page: { total: 6 } }],
    ['anklet', { page: { total: 1 } }],
    ['unicorn', { page: { total: 0 } }],
    // colours, however they end: "Sapphire" is a blue
    ['blue glass beads', { page: { total: 55 } }],
    ['blaue Glasperlen', { page: { total: 35 } }],
    ['perles vertes', { page: { total: 54 } }],
    ['красные бусины', { page: { total: 36 } }],
    ['青いガラスビーズ', { page: { total: 35 } }],
    // ids and codes never change
    ['GB00001', { isSearchNoData: true, page: { total: 1, datas: [{ base: { id: 10000 } }] } }],
    ['GB04211', { isSearchNoData: true, page: { datas: [{ repeatProduct: true, relationProductId: 11240 }] } }],
    ['clearance', { redirectCond: { areaType: 17 } }],
  ];
  for (const [keyword, answer] of cases) {
    expect(await list(request, { keyword }), keyword).toMatchObject(answer);
  }
});

test('the local shop says all its texts in every language, with their placeholders and tags', async ({ request }) => {
  const dictionary = async (lang: string): Promise<Record<string, string>> =>
    (await request.get(`/server/assets/i18n/${lang}.json`, { headers: { 'zv-key': API_KEY } })).json();
  // not every language has another form of a text beside a 1: what there is has the marks of its text
  const marksOf = ([key, text]: [string, string]) =>
    [key.replace(/ \((one|few)\)$/, ''), ...(text.match(/\{\d\}|<[^>]+>/g) ?? []).sort()].join(' ');
  const marks = (texts: Record<string, string>) => [...new Set(Object.entries(texts).map(marksOf))].sort();

  const langs = ['de', 'es', 'fr', 'it', 'jp', 'ru'];
  const translations = await Promise.all(langs.map(dictionary));
  const keys = translations.flatMap((texts) => Object.keys(texts));
  const english = { ...Object.fromEntries(keys.map((key) => [key, key])), ...(await dictionary('en')) };
  translations.forEach((texts, i) => expect(marks(texts), langs[i]).toEqual(marks(english)));
});

test('the local shop counts its days in Pacific time', () => {
  const { now } = Date;
  try {
    for (const [moment, ...days] of [
      ['2026-12-25T02:00Z', '2026-12-23', '2026-12-24', '2026-12-25'],
      ['2028-02-29T23:59Z', '2028-02-28', '2028-02-29', '2028-03-01'],
      // its clocks go forward and back
      ['2027-03-14T07:30Z', '2027-03-12', '2027-03-13', '2027-03-14'],
      ['2027-11-07T07:30Z', '2027-11-06', '2027-11-07', '2027-11-08'],
    ]) {
      Date.now = () => Date.parse(moment);
      expect([-1, 0, 1].map(dateIn), moment).toEqual(days);
    }
  } finally {
    Date.now = now;
  }
});
