import type { ReplacementCartLine, ReplacementOrderItem } from '../../src/app/core/records/replacement';
import type { Call } from '../call';
import { leastOf, pictureUrl, type Product, product } from '../catalogue';
import { isMix, tagsOf } from '../catalogue/marks';
import { type Order, type OrderLine, readyOf } from '../orders';
import { sayUnit, showName } from '../speech';
import { OFF } from './substitutes';

export const productOf = ({ productId }: OrderLine) => product(productId)!;

function factsOf(found: Product, lang: string) {
  const tags = tagsOf(found);
  return {
    productId: found.id,
    productCode: found.code,
    productName: showName(found.name, lang),
    mainImageName: pictureUrl(found.pictures[0]),
    unitQty: found.package.qty,
    unit: sayUnit(found.good.unit, found.package.qty, lang),
    isNickelFreeProduct: !!tags['ni'],
    isLeadFreeProduct: !!tags['pb'],
    isRoshStandardProduct: !!tags['rohs'],
    reachTag: !!tags['reachTag'],
    isMixProduct: isMix(found),
    mixProductType: tags['randomMix'] ? 0 : 1,
    categoryId2: found.categories[1]?.id,
  };
}

export function itemOf(line: OrderLine, order: Order, { lang }: Call): ReplacementOrderItem {
  const found = productOf(line);
  return {
    ...factsOf(found, lang),
    productPrice: line.fullPrice,
    salePrice: line.price,
    discount: line.price / line.fullPrice,
    isPromotion: !!found.deal,
    purchaseQty: line.qty,
    readyQty: readyOf(line, order),
    shippingWeight: found.weight,
  };
}

export function substituteLine(line: OrderLine, { lang, state }: Call): ReplacementCartLine {
  const found = productOf(line);
  return {
    ...factsOf(found, lang),
    id: line.id,
    weight: found.weight,
    salePrice: line.fullPrice,
    orderPrice: line.price,
    isPromotion: true,
    discount: 1 - OFF / 100,
    orderQty: line.qty,
    stock: state.stock.of(found),
    finalMinOrder: leastOf(found),
    packFee: line.packingFee,
    isPremium: found.premium,
  };
}
