import { ShippingMethod } from '../../../core/records/shipping';

const PASSPORT =
  'Please kindly be sure the owner of the Passport you offered is as same as recipients, or the package cannot be delivered successfully.';
const LOCAL =
  "When the order arrived in local city, the shipping agency will notify you to pick it up. It is important for you to pick up the package in time after receiving the agency's notification. Otherwise you may be charged extra warehousing fee.";
const ALMATY =
  "When the order arrived in Almaty, the shipping agency will notify you to pick it up. And you will need to pay some local fee to the shipping agency upon the arrival of the order. It is important for you to pick up the order in time after receiving the agency's notification. Otherwise you may be charged extra warehousing fee.";
const MOSCOW =
  "When the order arrived in Moscow, the shipping agency will notify you to pick it up. And you will need to pay some local fee to the shipping agency upon the arrival of the order. It is important for you to pick up the order in time after receiving the agency's notification. Otherwise you may be charged extra warehousing fee.";

/** Notices by the id of the shipping method. `pickUpNote` doesn't apply to free shipping. */
const NOTICES: Record<number, { warning?: string; pickUpNote?: string }> = {
  32: { warning: PASSPORT },
  107: { warning: PASSPORT, pickUpNote: MOSCOW },
  108: { pickUpNote: MOSCOW },
  138: { warning: PASSPORT, pickUpNote: LOCAL },
  142: { pickUpNote: ALMATY },
  143: { pickUpNote: ALMATY },
  145: { pickUpNote: LOCAL },
};

/** Returns dictionary keys, the most important notice first. */
export function noticesOf({ deliveryId, status }: ShippingMethod): string[] {
  const { warning, pickUpNote } = NOTICES[deliveryId] ?? {};
  return [warning, status.freeShipping ? undefined : pickUpNote].filter((text) => !!text) as string[];
}
