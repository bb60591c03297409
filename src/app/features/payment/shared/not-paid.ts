/** Message after a payment that was not made for a reason that the customer doesn't know. */
export const NOT_PAID = 'Your payment has not gone through. Please try again or choose another way to pay.';
