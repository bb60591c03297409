import { categoriesOf, type Category, codePrefix } from './categories';
import { type Deal, dealOf } from './deal';
import { type Good, rangeOf, viewsOf } from './goods';
import type { Package } from './package';
import { pick, seededRandom } from './seeded-random';
import { resizeMeasure, type Size } from './sizes';
import { type Supplier, supplierOf } from './suppliers';

/** What the shop sells under one code: a good in one colour, size and package. */
export interface Product {
  id: number;
  code: string;
  name: string;
  good: Good;
  size?: string;
  package: Package;
  /** Lists show one package of each size; the others are chosen on the product's page. */
  listed: boolean;
  /** From the department down. */
  categories: Category[];
  supplier: Supplier;
  /** Value id by attribute id. */
  values: Record<number, number>;
  /** Files: the main picture, then further views. */
  pictures: string[];

  /** US dollars for one package, before any discount. */
  usd: number;
  tiers?: Tier[];
  deal?: Deal;
  /** Packages on hand. */
  stock: number;
  minOrder?: number;
  /** Grams of one package. */
  weight: number;

  /** In three months. */
  sold: number;
  /** Average of the reviews. */
  star?: number;
  reviews: number;
  /** Days since the shop took it up. */
  age: number;
  /** Place among the goods when nobody asks for an order: each picture once before any comes again. */
  rank: number;

  hot: boolean;
  isNew: boolean;
  premium: boolean;
  /** A ready-made piece, with a minimum of its own. */
  finished: boolean;
  /** Costs nothing at quantity 1. */
  freeSample: boolean;
  /** Cheaper for a first order. */
  firstOrderDeal: boolean;
  onlyForYou: boolean;
  /** Belongs to the second storefront. */
  selected: boolean;
  /** No longer sold. */
  discontinued: boolean;
  /** May not be shown where the customer lives. */
  embargo: boolean;
  imitation: boolean;
}

interface Tier {
  /** First quantity of the tier. */
  from: number;
  usd: number;
}

const TIER_QUANTITIES = [1, 10, 50, 200];
const NEW_PRODUCT_DAYS = 60;
const FREE_SAMPLE_FILES = ['hang-tags.webp', 'needles.webp', 'tweezers.webp'];
const PREMIUM_DEPARTMENTS = ['Gemstone Beads', 'Pearls', 'Jewelry Findings'];

/** What all packages have in common: a good in one size. */
interface Article {
  good: Good;
  size: Size;
  /** Counts the sizes from the photographed one. */
  step: number;
  values: Product['values'];
}

export function createProduct({ good, size, step, values }: Article, pack: Package, id: number): Product {
  // luck that all colours share, all packages, or nothing else
  const range = rangeOf(good);
  const article = `${good.file} ${size.text}`;
  const random = (of: string) => seededRandom(`${of} ${id}`);

  const categories = categoriesOf(good);
  const amount = pack.qty / good.packages[0];
  const listed = amount === 1;
  const isBulk = pack.kind === 'bulk';
  const finished = good.kind === 'finished';
  const usd = cents(good.price.max * size.factor ** 1.2 * amount ** 0.94);
  const age = Math.ceil(900 * seededRandom(`age ${article}`));
  const isNew = age < NEW_PRODUCT_DAYS;
  const demand = seededRandom(`fame ${good.file}`) ** 2 * (0.3 + seededRandom(`sales ${article}`)) * (isNew ? 0.2 : 1);
  const sold = Math.round((2400 * demand * (listed ? 1 : 0.2)) / (1 + step / 3));
  const reviews = Math.round(sold * (0.05 + 0.2 * random('reviews')));

  return {
    id,
    code: codePrefix(categories[0]) + [...String(id)].reverse().join(''),
    name: resizeMeasure(good.name, size.factor).replace(/, \d+ g$/, ''),
    good,
    size: size.text,
    package: pack,
    listed,
    categories,
    supplier: supplierOf(good),
    values,
    pictures: picturesOf(good, isBulk),
    usd,
    tiers:
      !finished && seededRandom(`sliding scale ${article}`) < 0.45
        ? tiersOf(usd, good.price.min / good.price.max)
        : undefined,
    deal: dealOf(article, isNew),
    stock: stockOf(random, amount),
    minOrder: finished ? 3 : listed && usd < 1.5 && random('minimum') < 0.15 ? pick([2, 3, 5], article) : undefined,
    weight: Math.max(1, Math.round(good.weight * amount * size.factor ** 2)),
    sold,
    star: reviews ? starOf(random) : undefined,
    reviews,
    age,
    rank: step + seededRandom(`place ${article}`),
    hot: sold > 1500,
    isNew,
    premium: PREMIUM_DEPARTMENTS.includes(categories[0].name) && seededRandom(`premium ${range}`) < 0.3,
    finished,
    freeSample: listed && step === 0 && FREE_SAMPLE_FILES.includes(good.file),
    firstOrderDeal: listed && random('welcome') < 0.03,
    onlyForYou: isBulk && random('only') < 0.04,
    selected: seededRandom(`storefront ${range}`) < 0.15,
    discontinued: random('gone') < 0.015,
    embargo: isBulk && good.file === 'glue.webp',
    imitation: isBulk && good.file === 'smiley.webp',
  };
}

type ProductRandom = (of: string) => number;

/** Bulk goods come packed another way. */
function picturesOf(good: Good, isBulk: boolean): string[] {
  const [main, second, ...others] = viewsOf(good);
  if (!second) return [main];
  return isBulk ? [second, main, ...others] : [main, second, ...others];
}

/** Some are out of stock, some nearly. */
function stockOf(luck: ProductRandom, amount: number): number {
  if (luck('stock') < 0.04) return 0;
  return Math.ceil(luck('stock') < 0.12 ? 9 * luck('rest') : 20 + (2500 * luck('rest')) / amount);
}

/** Most customers are happy. */
function starOf(luck: ProductRandom): number {
  const star = luck('temper') < 0.06 ? 2.4 + luck('star') : 3.6 + 1.4 * luck('star') ** 0.6;
  return Number(star.toFixed(1));
}

function tiersOf(single: number, least: number): Tier[] {
  const last = TIER_QUANTITIES.length - 1;
  return TIER_QUANTITIES.map((from, i) => ({ from, usd: cents(single * (1 - ((1 - least) * i) / last)) }));
}

const cents = (usd: number) => Math.max(0.05, Math.round(usd * 100) / 100);
