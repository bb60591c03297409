/** The server's error when the shipping cost differs from that of the order. */
export const COSTS_CHANGED_ERROR = 'NEED_RECALCULATE_SHIPPING';

export const METHOD_GONE_ERROR = 'ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST';

/** Shown for errors without a message of their own. */
export const WRONG_ITEMS_TEXT = 'Sorry. The item information is not correct. If you need any help, please contact us.';

export const ORDER_CHANGED_TEXT = 'Something in your order has changed. Please look at it once more.';

export const CONFIRMATION_TEXTS = {
  toCancelRest: 'Do you confirm to ship the ready items and cancel the unavailable ones?',
  toSendRestLater: 'Sure to put the rest item on back order?',
};

/** Always sent as `replacementType`. */
export const REPLACEMENT_TYPE = 2;
