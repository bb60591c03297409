import { SUPPLIER_PROPERTY_ID } from '../../src/app/core/records/product-list';
import type { BaseProduct } from './base-products';
import { colourFamily } from './colour-family';
import type { Size } from './sizes';
import { supplierOf, suppliers } from './suppliers';

/** A product attribute that the filter screen offers. */
export interface Attribute {
  id: number;
  name: string;
  /** Whether each value combines several shades. */
  group: boolean;
  /** Ids of the values, by name. */
  values: Map<string, number>;
  read(base: BaseProduct, size: Size): string | undefined;
}

const attribute = (id: number, name: string, read: Attribute['read']): Attribute => ({
  id,
  name,
  group: false,
  values: new Map(),
  read,
});

export const attributes: Attribute[] = [
  { ...attribute(11, 'Color', ({ colour }) => colourFamily(colour)), group: true },
  attribute(12, 'Material', ({ material }) => material),
  attribute(13, 'Shape', ({ shape }) => shape),
  attribute(14, 'Size', (_good, { text }) => text && `${parseFloat(text)} mm`),
  attribute(15, 'Finish', ({ properties }) => properties['Finish']),
  attribute(16, 'Plating', ({ name }) => /(Rose )?\w+(?= Plated)/.exec(name)?.[0]),
  {
    ...attribute(SUPPLIER_PROPERTY_ID, 'Supplier', (base) => supplierOf(base).name),
    values: new Map(suppliers.map(({ id, name }) => [name, id])),
  },
];

/** Returns the value ids of a base product by attribute id. Gives new values the next id. */
export function valuesOf(base: BaseProduct, size: Size): Record<number, number> {
  const found: Record<number, number> = {};
  for (const { id, values, read } of attributes) {
    const name = read(base, size);
    if (!name) continue;
    found[id] = values.get(name) ?? id * 1000 + values.size + 1;
    values.set(name, found[id]);
  }
  return found;
}
