import type { APIRequestContext } from '@playwright/test';
import { dateIn } from '../local-shop/dates';
import { API_KEY } from '../local-shop/shop';
import type { ProductCard } from '../src/app/core/records/product-card';
import type { ProductListResult } from '../src/app/core/records/product-list';
import { EMPTY_LIST_PAGE, type PageData } from '../src/app/core/response-state';
import type { SearchCond } from '../src/app/core/search/search-cond';
import { expect, test } from './journey';

const requestList = async (request: APIRequestContext, condition: Partial<SearchCond>) => {
  const response = await request.post('/server/product/list', { headers: { 'zv-key': API_KEY }, data: condition });
  const found: ProductListResult = await response.json();
  const page: PageData<ProductCard> = found.page ?? EMPTY_LIST_PAGE;
  return { ...found, page };
};

test('returns correct totals, filters and prices for a category of the local shop', async ({ request }) => {
  const condition = { categoryId: 2, sort: 1 };
  const { page, filter } = await requestList(request, { ...condition, needFilter: true });

  const found = page.datas!;
  for (let next = 2; (next - 1) * page.size < page.total; next++) {
    const { datas = [] } = (await requestList(request, { ...condition, page: next })).page;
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
    expect((await requestList(request, { ...condition, ...chosen })).page.total, vals[0].name).toBe(count);
  }
});

test('returns each kind of search result in the local shop', async ({ request }) => {
  const cases: [keyword: string, expected: Record<string, unknown>][] = [
    ['turqoise', { correctWord: 'turquoise' }],
    ['cherry', { page: { total: 6 } }],
    ['anklet', { page: { total: 1 } }],
    ['unicorn', { page: { total: 0 } }],
    // colours in all languages and inflections; "Sapphire" counts as blue
    ['blue glass beads', { page: { total: 55 } }],
    ['blaue Glasperlen', { page: { total: 35 } }],
    ['perles vertes', { page: { total: 54 } }],
    ['красные бусины', { page: { total: 36 } }],
    ['青いガラスビーズ', { page: { total: 35 } }],
    // product ids and codes are stable
    ['GB00001', { isSearchNoData: true, page: { total: 1, datas: [{ base: { id: 10000 } }] } }],
    ['GB04211', { isSearchNoData: true, page: { datas: [{ repeatProduct: true, relationProductId: 11240 }] } }],
    ['clearance', { redirectCond: { areaType: 17 } }],
  ];
  for (const [keyword, expected] of cases) {
    expect(await requestList(request, { keyword }), keyword).toMatchObject(expected);
  }
});

test('has all texts of the local shop in every language, with the same placeholders and tags', async ({ request }) => {
  const dictionary = async (lang: string): Promise<Record<string, string>> =>
    (await request.get(`/server/assets/i18n/${lang}.json`, { headers: { 'zv-key': API_KEY } })).json();
  // some languages lack the extra texts for singular and plural, so these count as the text they belong to
  const marksOfText = ([key, text]: [string, string]) =>
    [key.replace(/ \((one|few)\)$/, ''), ...(text.match(/\{\d\}|<[^>]+>/g) ?? []).sort()].join(' ');
  const marksOfAll = (texts: Record<string, string>) => [...new Set(Object.entries(texts).map(marksOfText))].sort();

  const langs = ['de', 'es', 'fr', 'it', 'jp', 'ru'];
  const translations = await Promise.all(langs.map(dictionary));
  const keys = translations.flatMap((texts) => Object.keys(texts));
  const english = { ...Object.fromEntries(keys.map((key) => [key, key])), ...(await dictionary('en')) };
  translations.forEach((texts, i) => expect(marksOfAll(texts), langs[i]).toEqual(marksOfAll(english)));
});

test('determines the date of the local shop in Pacific time', () => {
  const { now } = Date;
  try {
    for (const [time, ...days] of [
      ['2026-12-25T02:00Z', '2026-12-23', '2026-12-24', '2026-12-25'],
      ['2028-02-29T23:59Z', '2028-02-28', '2028-02-29', '2028-03-01'],
      // start and end of daylight saving time
      ['2027-03-14T07:30Z', '2027-03-12', '2027-03-13', '2027-03-14'],
      ['2027-11-07T07:30Z', '2027-11-06', '2027-11-07', '2027-11-08'],
    ]) {
      Date.now = () => Date.parse(time);
      expect([-1, 0, 1].map(dateIn), time).toEqual(days);
    }
  } finally {
    Date.now = now;
  }
});
