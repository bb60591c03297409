import type { ReplacementCartLine, ReplacementOrderItem } from '../../src/app/core/records/replacement';
import type { Call } from '../call';
import { minQtyOf, pictureUrl, type Product, productById } from '../catalogue';
import { isMix, tagsOf } from '../catalogue/tags';
import { type Order, type OrderLine, readyOf } from '../orders';
import { productTitle, translateUnit } from '../translations';
import { SUBSTITUTE_DISCOUNT_PERCENT } from './substitutes';

export const productOf = ({ productId }: OrderLine) => productById(productId)!;

function productFields(found: Product, lang: string) {
  const tags = tagsOf(found);
  return {
    productId: found.id,
    productCode: found.code,
    productName: productTitle(found.name, lang),
    mainImageName: pictureUrl(found.pictures[0]),
    unitQty: found.package.qty,
    unit: translateUnit(found.base.unit, found.package.qty, lang),
    isNickelFreeProduct: !!tags['ni'],
    isLeadFreeProduct: !!tags['pb'],
    isRoshStandardProduct: !!tags['rohs'],
    reachTag: !!tags['reachTag'],
    isMixProduct: isMix(found),
    mixProductType: tags['randomMix'] ? 0 : 1,
    categoryId2: found.categories[1]?.id,
  };
}

export function orderItemRecord(line: OrderLine, order: Order, { lang }: Call): ReplacementOrderItem {
  const found = productOf(line);
  return {
    ...productFields(found, lang),
    productPrice: line.fullPrice,
    salePrice: line.price,
    discount: line.price / line.fullPrice,
    isPromotion: !!found.deal,
    purchaseQty: line.qty,
    readyQty: readyOf(line, order),
    shippingWeight: found.weight,
  };
}

export function substituteRecord(line: OrderLine, { lang, state }: Call): ReplacementCartLine {
  const found = productOf(line);
  return {
    ...productFields(found, lang),
    id: line.id,
    weight: found.weight,
    salePrice: line.fullPrice,
    orderPrice: line.price,
    isPromotion: true,
    discount: 1 - SUBSTITUTE_DISCOUNT_PERCENT / 100,
    orderQty: line.qty,
    stock: state.stock.of(found),
    finalMinOrder: minQtyOf(found),
    packFee: line.packingFee,
    isPremium: found.premium,
  };
}
