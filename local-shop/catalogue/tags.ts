import type { ProductTag } from '../../src/app/core/records/product-card';
import type { Product } from './product';

export type ProductTest = (product: Product) => boolean;

const isMetal: ProductTest = ({ base }) => /Brass|Alloy|steel|Iron/i.test(base.material);
const hasProperty =
  (property: string): ProductTest =>
  ({ base }) =>
    base.properties[property] === 'Yes';

export const isMix: ProductTest = ({ base }) => /Mix|Rainbow|Assort|Colors/.test(`${base.colour.name} ${base.name}`);

/** Offers that the filter screen can select. */
export const offerKinds: { id: number; name: string; test: ProductTest }[] = [
  { id: 1, name: 'New Arrivals', test: ({ isNew }) => isNew },
  { id: 2, name: 'On Sale', test: ({ deal }) => !!deal },
  { id: 3, name: 'Price by Quantity', test: ({ tiers }) => !!tiers },
];

/** Properties confirmed by a laboratory. */
export const protections: { id: number; tag: string; name: string; test: ProductTest }[] = [
  { id: 1, tag: 'ni', name: 'Nickel Free', test: hasProperty('Nickel Free') },
  { id: 2, tag: 'pb', name: 'Lead Free', test: hasProperty('Lead Free') },
  { id: 3, tag: 'rohs', name: 'Cadmium Free & Lead Free', test: (product) => isMetal(product) && product.id % 4 === 0 },
  { id: 4, tag: 'reachTag', name: 'REACH Compliant', test: (product) => isMetal(product) && product.id % 5 === 0 },
];

export const tagsOf = (product: Product): ProductTag => ({
  hot: product.hot,
  randomMix: isMix(product),
  ...Object.fromEntries(protections.map(({ tag, test }) => [tag, test(product)])),
});
