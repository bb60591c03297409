/** The shop's answer when sending costs something else than the order says. */
export const COSTS_CHANGED_ERROR = 'NEED_RECALCULATE_SHIPPING';

/** Its answer when the order can't travel as it was to. */
export const METHOD_GONE_ERROR = 'ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST';

/** For whatever else it answers. */
export const WRONG_ITEMS_TEXT = 'Sorry. The item information is not correct. If you need any help, please contact us.';

/** Said when the order is no longer as the customer has seen it. */
export const ORDER_CHANGED_TEXT = 'Something in your order has changed. Please look at it once more.';

/** Asked before an order goes out without what it lacks. */
export const CONFIRMATION_TEXTS = {
  toCancelRest: 'Do you confirm to ship the ready items and cancel the unavailable ones?',
  toSendRestLater: 'Sure to put the rest item on back order?',
};

/** By this number the shop knows who asks for the lines of an order that ran short. */
export const REPLACEMENT_TYPE = 2;
