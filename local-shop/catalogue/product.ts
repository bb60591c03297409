import { type BaseProduct, rangeOf, viewsOf } from './base-products';
import { categoriesOf, type Category, codePrefix } from './categories';
import { type Deal, dealOf } from './deal';
import type { Package } from './package';
import { pick, seededRandom } from './seeded-random';
import { resizeMeasure, type Size } from './sizes';
import { type Supplier, supplierOf } from './suppliers';

/** A product with its own code: a base product in one size and package. */
export interface Product {
  id: number;
  code: string;
  name: string;
  base: BaseProduct;
  size?: string;
  package: Package;
  /** Whether lists show it. They show one package of each size; the product page offers the others. */
  listed: boolean;
  /** The product's categories, department first. */
  categories: Category[];
  supplier: Supplier;
  /** Ids of the attribute values, by attribute id. */
  values: Record<number, number>;
  /** Picture files, main picture first. */
  pictures: string[];

  /** Price of one package in US dollars, before any discount. */
  usd: number;
  tiers?: Tier[];
  deal?: Deal;
  /** Packages in stock at the start. */
  stock: number;
  minOrder?: number;
  /** Weight of one package in grams. */
  weight: number;

  /** Packages sold in the last three months. */
  sold: number;
  /** Average rating. */
  star?: number;
  /** Number of ratings. */
  reviews: number;
  /** Days since the product was added. */
  age: number;
  /**
   * Default position in lists. Increases by 1 with each further size, so that a picture is only repeated after all
   * others.
   */
  rank: number;

  hot: boolean;
  isNew: boolean;
  premium: boolean;
  /** Whether it is a finished piece. They have a minimum quantity of their own. */
  finished: boolean;
  freeSample: boolean;
  /** Whether it has a discount for customers without an order. */
  firstOrderDeal: boolean;
  /** Whether only signed-in customers can buy it. */
  onlyForYou: boolean;
  /** Whether it belongs to the second storefront. */
  selected: boolean;
  discontinued: boolean;
  /** Whether it must not be shown in the customer's country. */
  embargo: boolean;
  /** Whether it imitates a brand and must not be shown. */
  imitation: boolean;
}

interface Tier {
  /** Smallest quantity of the tier. */
  from: number;
  usd: number;
}

const TIER_QUANTITIES = [1, 10, 50, 200];
const NEW_PRODUCT_DAYS = 60;
const FREE_SAMPLE_FILES = ['hang-tags.webp', 'needles.webp', 'tweezers.webp'];
const PREMIUM_DEPARTMENTS = ['Gemstone Beads', 'Pearls', 'Jewelry Findings'];

/** A base product in one size. Its packages are the products. */
interface Article {
  base: BaseProduct;
  size: Size;
  /** Index of the size, starting with the photographed one. */
  step: number;
  values: Product['values'];
}

/** Creates a product with random, but always the same properties. */
export function createProduct({ base, size, step, values }: Article, pack: Package, id: number): Product {
  // Random values depend on the range (all colours), the article (all packages) or the product id.
  const range = rangeOf(base);
  const article = `${base.file} ${size.text}`;
  const random = (of: string) => seededRandom(`${of} ${id}`);

  const categories = categoriesOf(base);
  const amount = pack.qty / base.packages[0];
  const listed = amount === 1;
  const isBulk = pack.kind === 'bulk';
  const finished = base.kind === 'finished';
  const usd = cents(base.price.max * size.factor ** 1.2 * amount ** 0.94);
  const age = Math.ceil(900 * seededRandom(`age ${article}`));
  const isNew = age < NEW_PRODUCT_DAYS;
  const demand = seededRandom(`fame ${base.file}`) ** 2 * (0.3 + seededRandom(`sales ${article}`)) * (isNew ? 0.2 : 1);
  const sold = Math.round((2400 * demand * (listed ? 1 : 0.2)) / (1 + step / 3));
  const reviews = Math.round(sold * (0.05 + 0.2 * random('reviews')));

  return {
    id,
    code: codePrefix(categories[0]) + [...String(id)].reverse().join(''),
    name: resizeMeasure(base.name, size.factor).replace(/, \d+ g$/, ''),
    base,
    size: size.text,
    package: pack,
    listed,
    categories,
    supplier: supplierOf(base),
    values,
    pictures: picturesOf(base, isBulk),
    usd,
    tiers:
      !finished && seededRandom(`sliding scale ${article}`) < 0.45
        ? tiersOf(usd, base.price.min / base.price.max)
        : undefined,
    deal: dealOf(article, isNew),
    stock: stockOf(random, amount),
    minOrder: finished ? 3 : listed && usd < 1.5 && random('minimum') < 0.15 ? pick([2, 3, 5], article) : undefined,
    weight: Math.max(1, Math.round(base.weight * amount * size.factor ** 2)),
    sold,
    star: reviews ? starOf(random) : undefined,
    reviews,
    age,
    rank: step + seededRandom(`place ${article}`),
    hot: sold > 1500,
    isNew,
    premium: PREMIUM_DEPARTMENTS.includes(categories[0].name) && seededRandom(`premium ${range}`) < 0.3,
    finished,
    freeSample: listed && step === 0 && FREE_SAMPLE_FILES.includes(base.file),
    firstOrderDeal: listed && random('welcome') < 0.03,
    onlyForYou: isBulk && random('only') < 0.04,
    selected: seededRandom(`storefront ${range}`) < 0.15,
    discontinued: random('gone') < 0.015,
    embargo: isBulk && base.file === 'glue.webp',
    imitation: isBulk && base.file === 'smiley.webp',
  };
}

type ProductRandom = (of: string) => number;

/** Returns the pictures of a product. Bulk packages show another picture first. */
function picturesOf(base: BaseProduct, isBulk: boolean): string[] {
  const [main, second, ...others] = viewsOf(base);
  if (!second) return [main];
  return isBulk ? [second, main, ...others] : [main, second, ...others];
}

/** Returns the stock. Some products are sold out, some nearly. */
function stockOf(random: ProductRandom, amount: number): number {
  if (random('stock') < 0.04) return 0;
  return Math.ceil(random('stock') < 0.12 ? 9 * random('rest') : 20 + (2500 * random('rest')) / amount);
}

/** Returns the average rating. Most are good. */
function starOf(random: ProductRandom): number {
  const star = random('temper') < 0.06 ? 2.4 + random('star') : 3.6 + 1.4 * random('star') ** 0.6;
  return Number(star.toFixed(1));
}

function tiersOf(single: number, least: number): Tier[] {
  const last = TIER_QUANTITIES.length - 1;
  return TIER_QUANTITIES.map((from, i) => ({ from, usd: cents(single * (1 - ((1 - least) * i) / last)) }));
}

const cents = (usd: number) => Math.max(0.05, Math.round(usd * 100) / 100);
