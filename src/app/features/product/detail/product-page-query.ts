import { ParamMap } from '@angular/router';
import { ProductCard } from '../../../core/records/product-card';
import { TrackPosition } from '../../../core/tracking/codes';

export interface ProductPageQuery {
  productId?: number;
  /** Record from the list in which the product was tapped. Shown until the product has loaded. */
  card?: ProductCard;
  /** Where the customer has opened the product, for tracking. */
  position?: TrackPosition;
  /** `PointTaskType` of a started task that earns points for looking at products. */
  pointType?: string;
  /** Id of the discontinued product that this one replaces, or 0. */
  rePid: number;
  /** Id of the order for which the customer chooses a replacement. Spelled like the query parameter. */
  replaceOrdeId?: string;
}

/** Reads the query parameters of the product page. Invalid ones count as missing, since they may come from a link. */
export function readProductPageQuery(query: ParamMap): ProductPageQuery {
  const card = readCard(query.get('product'));
  return {
    card,
    productId: card?.base.id ?? readNumber(query, 'productId'),
    position: readNumber(query, 'position'),
    pointType: query.get('pointType') ?? undefined,
    rePid: readNumber(query, 'rePid') ?? 0,
    // `isReplaceProduct` is a number if the app opens the page, a text if a link does
    replaceOrdeId: Number(query.get('isReplaceProduct')) === 1 ? (query.get('replaceOrdeId') ?? undefined) : undefined,
  };
}

/** Parses a product in JSON. Returns undefined if it is missing or invalid: the id is enough to open the page. */
function readCard(text: string | null): ProductCard | undefined {
  try {
    const card = JSON.parse(text ?? 'null') as ProductCard | null;
    return card?.base?.id && card.price ? card : undefined;
  } catch (error) {
    console.warn('data parsing failed:', error);
    return undefined;
  }
}

/** Returns undefined for 0 and for texts that are no number. */
const readNumber = (query: ParamMap, key: string) => Number(query.get(key)) || undefined;
