import { ParamMap } from '@angular/router';
import { ProductCard } from '../../../core/records/product-card';
import { TrackPosition } from '../../../core/tracking/codes';

/** How a product page was opened. Everything comes from its address, which anybody can write. */
export interface ProductPageQuery {
  productId?: number;
  /** What the list knew of the product that was tapped. */
  card?: ProductCard;
  /** Where the customer came from. */
  position?: TrackPosition;
  /** Browsing task that a list or a search began. */
  pointType?: string;
  /** The removed product that this one replaces. */
  rePid: number;
  /** The order whose replacements are chosen. */
  replaceOrdeId?: string;
}

export function readProductPageQuery(query: ParamMap): ProductPageQuery {
  const card = readCard(query.get('product'));
  return {
    card,
    productId: card?.base.id ?? numberOf(query, 'productId'),
    position: numberOf(query, 'position'),
    pointType: query.get('pointType') ?? undefined,
    rePid: numberOf(query, 'rePid') ?? 0,
    // a number stays one when the app itself opens the page
    replaceOrdeId: Number(query.get('isReplaceProduct')) === 1 ? (query.get('replaceOrdeId') ?? undefined) : undefined,
  };
}

/** A text that is no card is as good as none: the id opens the page too. */
function readCard(text: string | null): ProductCard | undefined {
  try {
    const card = JSON.parse(text ?? 'null') as ProductCard | null;
    return card?.base?.id && card.price ? card : undefined;
  } catch (error) {
    console.warn('data parsing failed:', error);
    return undefined;
  }
}

const numberOf = (query: ParamMap, key: string) => Number(query.get(key)) || undefined;
