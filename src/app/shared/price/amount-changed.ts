/** Shown instead of a payment if the amount differs from the one that the customer has seen. */
export const AMOUNT_CHANGED = 'The amount to pay has changed. Please look at it once more.';
