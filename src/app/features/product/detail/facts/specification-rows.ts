import { ProductSpecification } from '../../../../core/records/product-detail';

/** Where the page says how the product is packed. */
const PACKAGE = 'Package Size';

const ROWS: [label: string, field?: keyof ProductSpecification][] = [
  ['Size', 'size'],
  ['Material', 'material'],
  ['Origin', 'origin'],
  ['Seed Beads Color', 'seedBeadsColor'],
  ['Color', 'color'],
  ['Metal Color', 'metalColor'],
  ['Rhinestone Color', 'rhinestoneColor'],
  ['Plated Color', 'platedColor'],
  ['Austrian Crystal Color', 'austrianCrystalColor'],
  ['Shape', 'shape'],
  ['Usage', 'usage'],
  ['Preciosa Crystal Color', 'preciosaCrystalColor'],
  ['Preciosa Crystal Shape', 'preciosaCrystalShape'],
  ['Country of Manufacture', 'countryOfManufacture'],
  ['Classification', 'classification'],
  [PACKAGE],
  ['Austrian Crystal Shape', 'austrianCrystalShape'],
  ['Sign', 'sign'],
  ['Pattern', 'pattern'],
  ['Color Treatment', 'treatment'],
];

/** The rows that have something to say, each with its label and its HTML. The package is always one of them. */
export function specificationRows(facts: ProductSpecification): [string, string][] {
  return ROWS.map(([label, field]): [string, string] => [label, (field && facts[field]) ?? '']).filter(
    ([label, text]) => text || label === PACKAGE,
  );
}
