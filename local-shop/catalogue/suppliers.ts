/*
 * Holds the fixed list of suppliers and assigns one to each base product. The assignment is
 * computed from the product's department and range, not stored, so it stays the same at each start
 * as long as the list is unchanged.
 */
import { type BaseProduct, rangeOf } from './base-products';
import { pick } from './seeded-random';

export interface Supplier {
  id: number;
  /**
   * Must be unique, because the search finds a supplier's products by this name. It also seeds the
   * number of likes, so a new name changes that number.
   */
  name: string;
  /**
   * English text, translated when the profile is built.
   */
  about: string;
  /** Departments that the supplier delivers to. */
  departments: string[];
  /** Picture file next to the name. */
  picture: string;
  /** Picture file of the banner on product pages. */
  banner: string;
}

/**
 * These names must equal the first category name of the base products exactly, or supplierOf finds
 * no match. "Chain, Cord & Wire" is in two groups, so five suppliers share it.
 */
const BEADS = ['Glass Beads', 'Crystal & Rhinestones', 'Seed Beads'];
const STONES = ['Gemstone Beads', 'Pearls'];
const METAL = ['Jewelry Findings', 'Charms & Pendants', 'Chain, Cord & Wire'];
const CRAFT = ['Acrylic & Clay Beads', 'Wood & Shell Beads', 'Chain, Cord & Wire', 'Finished Pieces'];
const SUPPLIES = ['Tools & Storage', 'Packaging & Display'];

/**
 * The order matters: ids come from the position, and supplierOf picks by position among the
 * suppliers of a department. Even an entry added at the end can move products of its departments
 * to another supplier.
 */
const SUPPLIERS: Omit<Supplier, 'id'>[] = [
  {
    name: 'Fernlight Glassworks',
    about: 'Pressed and fire-polished glass since 1987',
    departments: BEADS,
    picture: 'glass-round-emerald-2.webp',
    banner: 'banner-glass.webp',
  },
  {
    name: 'Hollow Lane Beads',
    about: 'Small batches, wound by hand over the flame',
    departments: BEADS,
    picture: 'lampwork-swirl-ocean-blue.webp',
    banner: 'banner-eye.webp',
  },
  {
    name: 'Brightseed Mill',
    about: 'Seed beads in 340 colors, sorted twice',
    departments: BEADS,
    picture: 'seed-11-turquoise-2.webp',
    banner: 'banner-seed.webp',
  },
  {
    name: 'Siltstone & Daughters',
    about: 'Natural stones, cut and graded in our own workshop',
    departments: STONES,
    picture: 'gem-lapis-lazuli-2.webp',
    banner: 'banner-gemstones.webp',
  },
  {
    name: 'Pell Harbour Pearls',
    about: 'Freshwater pearls straight from the farm',
    departments: STONES,
    picture: 'pearl-potato-white-2.webp',
    banner: 'banner-pearls.webp',
  },
  {
    name: 'Ambergate Lapidary',
    about: 'Points, slices and cabochons, no two alike',
    departments: STONES,
    picture: 'agate-slice.webp',
    banner: 'banner-gemstones.webp',
  },
  {
    name: 'Tallowmere Findings',
    about: 'Nickel free plating with two years of shine',
    departments: METAL,
    picture: 'lobster-gold-2.webp',
    banner: 'banner-findings.webp',
  },
  {
    name: 'Copperwren Charms',
    about: 'Our own designs, new ones every Tuesday',
    departments: METAL,
    picture: 'charm-heart-gold-2.webp',
    banner: 'banner-charms.webp',
  },
  {
    name: 'Linkfield Chain Co.',
    about: 'Every link soldered, every meter measured',
    departments: METAL,
    picture: 'chain-cable-gold-2.webp',
    banner: 'banner-findings.webp',
  },
  {
    name: 'Little Plum Studio',
    about: 'Cheerful beads for clubs, camps and kitchens',
    departments: CRAFT,
    picture: 'smiley.webp',
    banner: 'banner-clay.webp',
  },
  {
    name: 'Driftwood Row',
    about: 'Wood and shell, washed, sanded and waxed',
    departments: CRAFT,
    picture: 'wood-round-natural-2.webp',
    banner: 'banner-cord.webp',
  },
  {
    name: 'Maker’s Bench Supply',
    about: 'Tools that last and boxes that close',
    departments: SUPPLIES,
    picture: 'plier-set.webp',
    banner: 'banner-tools.webp',
  },
  {
    name: 'Ribbonwick Packaging',
    about: 'Boxes, bags and tags for small shops',
    departments: SUPPLIES,
    picture: 'gift-box-blush.webp',
    banner: 'banner-gifts.webp',
  },
];

/**
 * The 13 entries get the ids 501 to 513. The test customer's favourite suppliers refer to these
 * numbers, so inserting an entry in the middle would change whom they mean.
 */
export const suppliers: Supplier[] = SUPPLIERS.map((supplier, i) => ({ id: 501 + i, ...supplier }));

/** Returns the supplier of a base product. All its colours have the same one. */
export function supplierOf(base: BaseProduct): Supplier {
  // With three candidates, a seeded number of 0.5 gives index 1, the second one. Each department
  // needs at least one supplier, because picking from an empty list gives undefined despite the
  // return type.
  return pick(
    suppliers.filter(({ departments }) => departments.includes(base.category[0])),
    `supplier of ${rangeOf(base)}`,
  );
}

/**
 * Number() also accepts an id that arrives as text at run time. An undefined id becomes NaN, which
 * equals no id, so the result is undefined.
 */
export const supplierById = (id: number | undefined) => suppliers.find((known) => known.id === Number(id));
