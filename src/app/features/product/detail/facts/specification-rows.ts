import { ProductSpecification } from '../../../../core/records/product-detail';

const PACKAGE_SIZE_LABEL = 'Package Size';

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
  [PACKAGE_SIZE_LABEL],
  ['Austrian Crystal Shape', 'austrianCrystalShape'],
  ['Sign', 'sign'],
  ['Pattern', 'pattern'],
  ['Color Treatment', 'treatment'],
];

/** Returns label and HTML of each row that has a text. Includes the package size without a text: the page adds it. */
export function specificationRows(facts: ProductSpecification): [string, string][] {
  return ROWS.map(([label, field]): [string, string] => [label, (field && facts[field]) ?? '']).filter(
    ([label, text]) => text || label === PACKAGE_SIZE_LABEL,
  );
}
