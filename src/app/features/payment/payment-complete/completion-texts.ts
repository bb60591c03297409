import { CHECKOUT, PaymentType } from '../../../core/records/payment';

/** Keys of the shop's texts, and the key that goes into the second one; without it that is the order's number. */
export interface CompletionTexts {
  title: string;
  content: string[];
  argument?: string;
  /** The money is there: a good moment to ask for a rating. */
  isPaid: boolean;
}

export const PART_PAID = 'Thank you, this part has been paid. Please pay the rest as well.';

const ON_THEIR_WAY: Partial<Record<PaymentType, string>> = {
  [PaymentType.CHECK]: 'payCompleteMsg.check',
  [PaymentType.BANKTRANSFER]: 'payCompleteMsg.bankT',
};

/**
 * Nobody reads of a payment before the shop has it.
 *
 * @param isPart the rest is still to be paid
 */
export function completionTexts(payMethod: PaymentType, pageForm?: string, isPart = false): CompletionTexts {
  const argument = ON_THEIR_WAY[payMethod];
  if (!argument) {
    return { title: 'payCompleteMsg.thankPay', content: [isPart ? PART_PAID : 'payCompleteMsg.payInfo'], isPaid: true };
  }
  return pageForm === CHECKOUT
    ? { title: 'payCompleteMsg.thankShopping', content: ['payCompleteMsg.nextStep'], argument, isPaid: false }
    : { title: 'payCompleteMsg.review', content: ['payCompleteMsg.reviewTip1', 'PayResultMsg'], isPaid: false };
}
