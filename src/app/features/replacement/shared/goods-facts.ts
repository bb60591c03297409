import { LocalAmount, UsdAmount } from '../../../core/money/amount-types';
import { ReplacementCartLine, ReplacementOrderItem } from '../../../core/records/replacement';
import { Currency } from '../../../core/records/session';
import { ClientInfo } from '../../../core/session/client-info';
import { unitText } from '../../../shared/price/unit-text';
import { discountText } from '../../catalogue/shared/product-facts';
import { toOrderCurrency } from './order-money';

/** What the row of a product shows. */
export interface GoodsFacts {
  /** HTML. */
  name: string;
  code: string;
  image: string;
  /** Content of a package, such as its number of pieces and their unit. */
  size: string;
  /** In grams. */
  weight: number;
  /** Badges, as dictionary keys. */
  labels: string[];
  /** Price of one package. */
  price: LocalAmount;
  /** Price without the discount, if it differs. Shown crossed out. */
  old?: LocalAmount;
  /** Label for the discount, such as "20% off". */
  discount?: string;
}

type LabelledGoods = Pick<
  ReplacementOrderItem,
  | 'isNickelFreeProduct'
  | 'isLeadFreeProduct'
  | 'isRoshStandardProduct'
  | 'isMixProduct'
  | 'mixProductType'
  | 'categoryId2'
> & { reachTag?: unknown };

const CRYSTALS_CATEGORY = 237;

/** Returns the badges that this customer sees on a product, such as "Lead Free", as dictionary keys. */
function labelsOf(goods: LabelledGoods): string[] {
  const isRandom = !!goods.isMixProduct && goods.mixProductType === 0;
  const labels: [isShown: unknown, text: string][] = [
    [goods.isNickelFreeProduct, 'Nickel Free'],
    [goods.isLeadFreeProduct, 'Lead Free'],
    [goods.isRoshStandardProduct, 'RoHS'],
    [goods.reachTag, 'REACH'],
    [isRandom, 'Random Mixed'],
    // `hadBuyJbac`: whether to show the customer this brand
    [goods.categoryId2 === CRYSTALS_CATEGORY && ClientInfo.instance.hadBuyJbac, 'Swarovski'],
  ];
  return labels.filter(([isShown]) => isShown).map(([, text]) => text);
}

type DescribedGoods = Pick<ReplacementOrderItem, 'productName' | 'productCode' | 'mainImageName' | 'unitQty' | 'unit'> &
  LabelledGoods;

/** Returns what the row of a product shows, except the label for the discount. */
function factsOf(
  goods: DescribedGoods,
  weight: number | undefined,
  price: LocalAmount,
  fullPrice: LocalAmount,
): GoodsFacts {
  return {
    name: goods.productName,
    code: goods.productCode,
    image: goods.mainImageName,
    size: unitText(goods),
    weight: Math.ceil(weight ?? 0),
    labels: labelsOf(goods),
    price,
    old: fullPrice === price ? undefined : fullPrice,
  };
}

/** Returns the label for the discount of a promotion. `discount` is the factor for the price: 0.8 is 20 % off. */
const discountLabel = (isPromotion = false, discount = 1) =>
  isPromotion && discount < 1 ? discountText(Math.round(100 * (1 - discount))).toLowerCase() : undefined;

const toPrices = (currency: Currency, ...usd: [UsdAmount, UsdAmount]) =>
  usd.map((each) => toOrderCurrency(each, currency)) as [LocalAmount, LocalAmount];

export function replacementFacts(line: ReplacementCartLine, currency: Currency): GoodsFacts {
  const facts = factsOf(line, line.weight, ...toPrices(currency, line.orderPrice, line.salePrice));
  return { ...facts, discount: discountLabel(line.isPromotion, line.discount) };
}

export function orderItemFacts(item: ReplacementOrderItem, currency: Currency): GoodsFacts {
  const facts = factsOf(item, item.shippingWeight, ...toPrices(currency, item.salePrice, item.productPrice));
  return { ...facts, discount: discountLabel(item.isPromotion, item.discount) };
}

/** The prices of missing items are already in the customer's currency. */
export const missingItemFacts = (item: ReplacementOrderItem<LocalAmount>): GoodsFacts =>
  factsOf(item, item.shippingWeight, item.salePrice, item.productPrice);
