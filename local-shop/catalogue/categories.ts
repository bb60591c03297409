import { type BaseProduct, baseProducts } from './base-products';

export interface Category {
  id: number;
  name: string;
  parent?: Category;
  children: Category[];
  /** File name of the picture. Departments have a banner, other categories the picture of a product. */
  picture: string;
}

/** The top categories, in the order of the app's category tab. The tab first opens the one with id 2. */
const DEPARTMENTS: Record<string, { id: number; codePrefix: string; banner: string }> = {
  'Glass Beads': { id: 2, codePrefix: 'GB', banner: 'ad-glass.webp' },
  'Gemstone Beads': { id: 3, codePrefix: 'GS', banner: 'ad-gemstones.webp' },
  Pearls: { id: 4, codePrefix: 'PL', banner: 'ad-pearls.webp' },
  'Crystal & Rhinestones': { id: 5, codePrefix: 'CR', banner: 'ad-crystal.webp' },
  'Seed Beads': { id: 6, codePrefix: 'SB', banner: 'ad-seed.webp' },
  'Acrylic & Clay Beads': { id: 7, codePrefix: 'AC', banner: 'ad-clay.webp' },
  'Wood & Shell Beads': { id: 8, codePrefix: 'WS', banner: 'ad-cord.webp' },
  'Charms & Pendants': { id: 9, codePrefix: 'CP', banner: 'ad-charms.webp' },
  'Jewelry Findings': { id: 10, codePrefix: 'JF', banner: 'ad-findings.webp' },
  'Chain, Cord & Wire': { id: 11, codePrefix: 'CW', banner: 'ad-cord.webp' },
  'Tools & Storage': { id: 12, codePrefix: 'TS', banner: 'ad-tools.webp' },
  'Packaging & Display': { id: 13, codePrefix: 'PK', banner: 'ad-gifts.webp' },
  'Finished Pieces': { id: 14, codePrefix: 'FP', banner: 'ad-eye.webp' },
};

export const categories: Category[] = Object.entries(DEPARTMENTS).map(([name, { id, banner }]) => ({
  id,
  name,
  children: [],
  picture: banner,
}));

/** Returns the category names of a base product. The third level of round gemstones is the kind of stone. */
function pathOf({ category, material }: BaseProduct): string[] {
  const [root, second, third] = category;
  return [root, second, second === 'Round Gemstones' ? material : third];
}

for (const base of baseProducts) {
  let parent: Category | undefined;
  for (const name of pathOf(base)) {
    const level: Category[] = parent ? parent.children : categories;
    let category = level.find((known) => known.name === name);
    if (!category) {
      const id = parent!.id * 100 + level.length + 1;
      level.push((category = { id, name, parent, children: [], picture: base.file }));
    }
    parent = category;
  }
}

// drop the third level where it has only one category
for (const second of categories.flatMap(({ children }) => children)) {
  if (second.children.length === 1) second.children = [];
}

const byId = new Map(categories.flatMap((root) => [root, ...descendantsOf(root)]).map((known) => [known.id, known]));

export const categoryById = (id: number | undefined) => byId.get(Number(id));

export function descendantsOf({ children }: Category): Category[] {
  return children.flatMap((child) => [child, ...descendantsOf(child)]);
}

/** Returns the categories along a path of names, up to the first unknown name. */
export function categoriesByPath(names: string[]): Category[] {
  const found: Category[] = [];
  for (const name of names) {
    const next = (found.at(-1)?.children ?? categories).find((known) => known.name === name);
    if (!next) break;
    found.push(next);
  }
  return found;
}

export const categoriesOf = (base: BaseProduct) => categoriesByPath(pathOf(base));
/** Returns the letters at the start of a department's product codes. */
export const codePrefix = (root: Category) => DEPARTMENTS[root.name].codePrefix;
