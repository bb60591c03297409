import { CHECKOUT, PaymentType } from '../../../core/records/payment';

/** Keys of the shop's texts, and the key that goes into the second one; without it that is the order's number. */
export interface CompletionTexts {
  title: string;
  content: string[];
  argument?: string;
  /** The money is there: a good moment to ask for a rating. */
  isPaid: boolean;
}

const ON_THEIR_WAY: Partial<Record<PaymentType, string>> = {
  [PaymentType.CHECK]: 'payCompleteMsg.check',
  [PaymentType.BANKTRANSFER]: 'payCompleteMsg.bankT',
};

/** Nobody reads of a payment before the shop has it. */
export function completionTexts(payMethod: PaymentType, pageForm?: string): CompletionTexts {
  const argument = ON_THEIR_WAY[payMethod];
  if (!argument) {
    return { title: 'payCompleteMsg.thankPay', content: ['payCompleteMsg.payInfo'], isPaid: true };
  }
  return pageForm === CHECKOUT
    ? { title: 'payCompleteMsg.thankShopping', content: ['payCompleteMsg.nextStep'], argument, isPaid: false }
    : { title: 'payCompleteMsg.review', content: ['payCompleteMsg.reviewTip1', 'PayResultMsg'], isPaid: false };
}
