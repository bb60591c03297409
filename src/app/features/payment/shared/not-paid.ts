/** Message after a payment that has failed for an unknown reason. */
export const NOT_PAID = 'Your payment has not gone through. Please try again or choose another way to pay.';
