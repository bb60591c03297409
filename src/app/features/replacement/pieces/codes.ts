/** The shop's answer when sending costs something else than the order says. */
export const NEW_COSTS = 'NEED_RECALCULATE_SHIPPING';

/** Its answer when the order can't travel as it was to. */
export const NO_SUCH_METHOD = 'ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST';

/** For whatever else it answers. */
export const WRONG_ITEMS = 'Sorry. The item information is not correct. If you need any help, please contact us.';

/** Said when the order is no longer as the customer has seen it. */
export const CHANGED = 'Something in your order has changed. Please look at it once more.';

/** Asked before an order goes out without what it lacks. */
export const SURE = {
  toCancelRest: 'Do you confirm to ship the ready items and cancel the unavailable ones?',
  toSendRestLater: 'Sure to put the rest item on back order?',
};

/** By this number the shop knows who asks for the lines of an order that ran short. */
export const REPLACEMENT_TYPE = 2;
