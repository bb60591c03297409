export const NOT_PAID = 'Your payment has not gone through. Please try again or choose another way to pay.';
