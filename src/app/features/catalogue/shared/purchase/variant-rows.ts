import { ProductCard } from '../../../../core/records/product-card';
import { Offer, VariantRowName } from './offer';

/** A variant of the product to choose, for example a colour. */
export interface Choice {
  productId: number;
  /** Dictionary key, or a text from the server. */
  text: string;
  /** Shown instead of the text. */
  picture?: string;
  /** Only for a choice of the package size: the product that is sold in this size. */
  package?: ProductCard;
}

/** Variants that differ in one property. */
export interface VariantRow {
  name: VariantRowName;
  label: string;
  choices: Choice[];
}

/** The server may send null for an empty list. */
const listOf = <T>(list: T[] | null | undefined): T[] => list ?? [];

/**
 * Returns the variants of a product in rows, such as its colours. There is always a row with the package size, other empty
 * rows are left out.
 */
export function variantRows({ product, showColor: hasColourNames, ...variants }: Offer): VariantRow[] {
  const packages = listOf(variants.packageProducts).filter(({ base }) => base?.id);
  const rows: VariantRow[] = [
    {
      name: 'collectives',
      label: 'Color',
      choices: listOf(variants.collectives).map(({ productId, showColor: text, imageUrl }) => ({
        productId,
        text: text ?? '',
        picture: hasColourNames ? undefined : imageUrl,
      })),
    },
    {
      name: 'pwSpecs',
      label: 'Options',
      choices: listOf(variants.pwSpecs).map(({ productId, specName }) => ({ productId, text: specName })),
    },
    {
      name: 'packingWay',
      label: 'Packing Way',
      choices: listOf(variants.packingWay).map(({ productId, imageUrl }) => ({
        productId,
        text: 'Packing Way',
        picture: imageUrl,
      })),
    },
    {
      name: 'packageProducts',
      label: 'Package Size',
      // a product with a single package size shows its own
      choices: (packages.length ? packages : [product]).map((each) => ({
        productId: each.base.id,
        text: 'per package',
        package: each,
      })),
    },
  ];
  return rows.filter(({ choices }) => choices.length);
}
