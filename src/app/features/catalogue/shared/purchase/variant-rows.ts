import { ProductCard } from '../../../../core/records/product-card';
import { Offer, VariantRow } from './offer';

export interface Choice {
  productId: number;
  /** A dictionary key, or a text of the shop. */
  text: string;
  /** Shown instead of the text. */
  picture?: string;
  /** The text is that of a package. */
  package?: ProductCard;
}

export interface Row {
  name: VariantRow;
  label: string;
  choices: Choice[];
}

/** The shop sends null for an empty list. */
const listOf = <T>(list: T[] | null | undefined): T[] => list ?? [];

/** The rows of choices that a product has. Its package size shows even when there is no other. */
export function variantRows({ product, showColor, ...variants }: Offer): Row[] {
  const packages = listOf(variants.packageProducts).filter(({ base }) => base?.id);
  const rows: Row[] = [
    {
      name: 'collectives',
      label: 'Color',
      choices: listOf(variants.collectives).map(({ productId, showColor: text, imageUrl }) => ({
        productId,
        text: text ?? '',
        picture: showColor ? undefined : imageUrl,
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
      choices: (packages.length ? packages : [product]).map((each) => ({
        productId: each.base.id,
        text: 'per package',
        package: each,
      })),
    },
  ];
  return rows.filter(({ choices }) => choices.length);
}
