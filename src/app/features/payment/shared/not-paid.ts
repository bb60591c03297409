/** Said when no money was taken, and the customer knows of no reason. */
export const NOT_PAID = 'Your payment has not gone through. Please try again or choose another way to pay.';
