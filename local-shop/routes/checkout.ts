import type { CartLine } from '../../src/app/core/records/cart';
import type {
  CheckCartResult,
  CheckoutCounts,
  CheckoutItemsResult,
  ShippingMethodListResult,
} from '../../src/app/core/records/checkout';
import type { DeliveryFeeResult } from '../../src/app/core/records/shipping';
import { ResponseState } from '../../src/app/core/response-state';
import type { Account } from '../accounts';
import type { Call, Routes } from '../call';
import { type Bill, billOf, giftRecord, isHeavy, isRestricted, lineRecord, linesOf, unavailableReason } from '../cart';
import { DealKind, displayAmount, fullPrice, type Product } from '../catalogue';
import { type Addresses, isDuplicate, placeOrder } from '../orders/place-order';
import { isIncomplete } from '../regions/field-rules';
import {
  costOf,
  kindsOfId,
  methodRecord,
  methodsTo,
  rebateRecordOf,
  shippingOptionsFor,
  taxKinds,
  unitsPerUsd,
  usTariff,
  vatSetting,
} from '../shipping';
import { translate } from '../translations';
import { vipDiscount } from '../vip';
import { addressRecord, isUsedFor, useForOrder } from './address';

const PAGE_SIZE = 20;
const AUSTRALIA = 6;
const AMERICA = 103;
const AIR_MAIL = 6;

/** Returns the default addresses for the next order. Without a billing address, the shipping address is used. */
function addressesOf(customer: Account | undefined): Partial<Addresses> {
  const { addresses = [] } = customer ?? {};
  const address = addresses.find((known) => isUsedFor(known, 'Shipping')) ?? addresses[0];
  return { address, billAddress: addresses.find((known) => isUsedFor(known, 'Billing')) ?? address };
}

function checkoutState(call: Call, { address, billAddress }: Partial<Addresses>): ResponseState {
  if (!billOf(call).lines.length) return ResponseState.BackToCart;
  if (!address || isIncomplete(address)) return ResponseState.ShipAddressInvalid;
  if ((address.firstName + address.lastName!).length > 35) return ResponseState.NameTooLong;
  return isIncomplete(billAddress!) ? ResponseState.BillAddressInvalid : ResponseState.Success;
}

function checkCart(call: Call): CheckCartResult {
  const addresses = addressesOf(call.customer);
  return {
    res: { state: checkoutState(call, addresses) },
    address: addresses.address && addressRecord(addresses.address, call.lang),
    billAddress: addresses.billAddress && addressRecord(addresses.billAddress, call.lang),
    allKindsOfId: kindsOfId,
    under140TipIds: [AIR_MAIL],
  };
}

/** Kinds of lines by the app's filter labels. */
const ITEM_KINDS: Record<string, [count: keyof CheckoutCounts, holds: (product: Product) => boolean]> = {
  'Regular Items': ['Normal', ({ deal }) => !deal],
  'Promotion Items': ['Promotion', ({ deal }) => !!deal && deal.kind !== DealKind.Clearance],
  'Big Sale items': ['Closeout', ({ deal }) => deal?.kind === DealKind.Clearance],
  'No Shipping Discount': ['FreightExcludeProduct', isHeavy],
  'Shipping Restriction': ['Limite', isRestricted],
};

function checkoutItems(call: Call): CheckoutItemsResult {
  const { zvCkCartIds: ids, page = 1, type } = call.body;
  const { lines, gift } = billOf(call, ids);
  const isOfKind = ITEM_KINDS[type]?.[1] ?? (() => true);
  const records: CartLine[] = lines
    .filter(({ product }) => isOfKind(product))
    .map(({ line, product }) => {
      const record = lineRecord(line, call);
      return { ...record, base: { ...record.base, freightExcludeProduct: isHeavy(product) } };
    });
  if (gift && ids?.includes(gift.id) && !ITEM_KINDS[type]) {
    const { id, productId, activityId } = gift;
    records.push({ ...giftRecord(productId, activityId, call), id, qty: 1, firstJoinPrice: 0, isFreeProduct: true });
  }
  const counts = Object.values(ITEM_KINDS).map(([name, isOfKind]) => [
    name,
    lines.filter(({ product }) => isOfKind(product)).length,
  ]);
  return {
    zvPageData: {
      datas: records.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE),
      page,
      size: PAGE_SIZE,
      total: records.length,
    },
    checkedProductQtyMap: Object.fromEntries(counts),
    unAvailableList: linesOf(call)
      .filter((line) => ids?.includes(line.id) && unavailableReason(line, call))
      .map((line) => {
        const { image, name, code } = lineRecord(line, call).base;
        return { id: line.id, product: { mainImageName: image, name, code } };
      }),
    showNoShippingDiscountTip: lines.some(({ product }) => isHeavy(product)),
  };
}

function totalPrice(call: Call, bill: Bill, country: number): ShippingMethodListResult['totalPrice'] {
  const { customer, currency, body } = call;
  const show = (usd: number) => displayAmount(usd, currency);
  const goodsOf = (which: (product: Product) => boolean) =>
    Math.round(100 * bill.lines.reduce((usd, { product, sum }) => usd + (which(product) ? sum : 0), 0)) / 100;
  const full = bill.lines.reduce((usd, { line, product }) => usd + fullPrice(product, line.qty) * line.qty, 0);
  const hasGift = !!bill.gift && body.zvCkCartIds?.includes(bill.gift.id);
  return {
    count: bill.lines.length + (hasGift ? 1 : 0),
    product: show(full),
    save: show(full) - show(bill.goods),
    discount: Math.round(100 * (1 - bill.goods / (full || 1))),
    needPayProductAmount: show(bill.goods),
    noVolumeProductAmount: goodsOf((product) => !isHeavy(product)),
    fee: show(bill.packing),
    balance: show(customer?.credit ?? 0),
    productUsd: bill.goods,
    zvProductUsd: goodsOf(({ selected }) => !selected),
    selectedProductUsd: goodsOf(({ selected }) => selected),
    invoiceSetting: vatSetting(country),
    audRate: unitsPerUsd.aud,
    eurRate: unitsPerUsd.eur,
    chfRate: unitsPerUsd.chf,
  };
}

function shippingMethods(call: Call): ShippingMethodListResult {
  const { customer, currency, lang, body } = call;
  const bill = billOf(call, body.zvCkCartIds);
  const address = customer?.addresses.find(({ id }) => id === body.addressId) ?? addressesOf(customer).address!;
  const country = address.countryId!;
  const options = shippingOptionsFor(bill, address, call);
  const methods = options.map((option) => methodRecord(option, bill, address, currency, lang));
  const cheapest = [...options]
    .filter(({ isPoBox, method }) => !isPoBox && method.firstFee > 0)
    .sort((one, other) => one.fee - other.fee)[0];
  for (const { deliveryId, status } of methods) status.checked = deliveryId === cheapest?.method.id;
  return {
    zvShippingMethod: methods,
    zvInvoice: taxKinds(country),
    otherClue: { togetherFreight: true, gstStatus: country === AUSTRALIA },
    totalPrice: totalPrice(call, bill, country),
    taxSetting: { delivery: '5' },
    usaTariffSetting: country === AMERICA ? usTariff : null,
    cheapestRebateId: cheapest?.discount?.id ?? null,
    cheapestDeliveryId: cheapest?.method.id,
    limitProduct: bill.lines.filter(({ product }) => isRestricted(product)).length,
    minFreightRebateMap: Object.fromEntries(
      options
        .map((option) => [option.method.id, rebateRecordOf(option, lang)] as const)
        .flatMap(([id, rebate]) => (rebate ? [[id, rebate]] : [])),
    ),
    totalBatch: bill.packages,
    vipRatingId: customer?.vip.rating,
    vipRebate: vipDiscount(customer),
  };
}

/** Calls `respond` if the customer has a shipping address, otherwise returns `fallback`. */
const ifAddressesKnown = <T>(call: Call, fallback: T, respond: (customer: Account, addresses: Addresses) => T): T => {
  const { address, billAddress } = addressesOf(call.customer);
  return call.customer && address && billAddress ? respond(call.customer, { address, billAddress }) : fallback;
};

function deliveryFee({ query, lang }: Call): DeliveryFeeResult {
  const country = Number(query['countryId']);
  const grams = 1000 * Number(query['weight']);
  return {
    shippingMethodByWeight: methodsTo(country, grams).map((method) => ({
      name: translate(method.name, lang),
      freeDuty: !!method.freeDuty,
      receiveDays: method.days,
      totalFreight: costOf(method, country, grams),
    })),
    seaOrAirFreightFlag: grams > 20_000,
  };
}

export const checkoutRoutes: Routes = {
  'GET checkout/checkCart/:customer': checkCart,
  'POST checkout/loadCheckoutItems': checkoutItems,
  'POST checkout/shippingMethodList149': shippingMethods,
  'GET checkout/address/:customer': ({ customer, query, lang }) => {
    const address = customer?.addresses.find(({ id }) => id === Number(query['addressId']));
    return address && addressRecord(address, lang);
  },
  'GET checkout/selectAddress/:customer': (call) => {
    const { customer, query } = call;
    const address = customer?.addresses.find(({ id }) => id === Number(query['addressId']));
    if (address) useForOrder(call, customer!, address);
    return { state: address ? ResponseState.Success : ResponseState.SystemError };
  },
  'GET checkout/freightRebateInfo': ({ query }) => {
    const deliveryIds = query['deliveryIds'].split(',').filter((id) => id);
    return { state: 0, data: deliveryIds.map((deliveryId) => ({ deliveryId: Number(deliveryId) })) };
  },
  // state 0 means that there is a similar order
  'POST checkout/duplicateOrder': (call) =>
    ifAddressesKnown(call, { state: 1 }, (customer, addresses) => ({
      state: isDuplicate(call, customer, addresses) ? 0 : 1,
    })),
  'GET checkout/saveDulicateOrderBtn': () => null,
  'POST checkout/createOrder': (call) =>
    ifAddressesKnown(call, { state: ResponseState.ReloadCheckout }, (customer, addresses) =>
      placeOrder(call, customer, addresses),
    ),
  'GET deliveryFee/calShippingMethod': deliveryFee,
};
