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

/** The rows of choices that a product has. Its package size shows even when there is no other. */
export function variantRows({ product, showColor, ...variants }: Offer): Row[] {
  const { collectives = [], pwSpecs = [], packingWay = [], packageProducts } = variants;
  const packages = packageProducts?.length ? packageProducts : [product];
  const rows: Row[] = [
    {
      name: 'collectives',
      label: 'Color',
      choices: collectives.map(({ productId, showColor: text, imageUrl }) => ({
        productId,
        text,
        picture: showColor ? undefined : imageUrl,
      })),
    },
    {
      name: 'pwSpecs',
      label: 'Options',
      choices: pwSpecs.map(({ productId, specName }) => ({ productId, text: specName })),
    },
    {
      name: 'packingWay',
      label: 'Packing Way',
      choices: packingWay.map(({ productId, imageUrl }) => ({ productId, text: 'Packing Way', picture: imageUrl })),
    },
    {
      name: 'packageProducts',
      label: 'Package Size',
      choices: packages.map((each) => ({ productId: each.base.id, text: 'per package', package: each })),
    },
  ];
  return rows.filter(({ choices }) => choices.length);
}
