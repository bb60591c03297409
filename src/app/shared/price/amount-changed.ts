/** Said in place of spending another amount than the customer has seen. */
export const AMOUNT_CHANGED = 'The amount to pay has changed. Please look at it once more.';
