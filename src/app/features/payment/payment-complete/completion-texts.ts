import { CHECKOUT, PaymentType } from '../../../core/records/payment';

/** Texts of the completion page, as keys of the dictionaries. */
export interface CompletionTexts {
  title: string;
  content: string[];
  /** Key of the text to insert into `content`. Default: the order number. */
  argument?: string;
  /** Whether the texts say that the shop has received the money. */
  isPaid: boolean;
}

export const PART_PAID = 'Thank you, this part has been paid. Please pay the rest as well.';

const OFFLINE_METHOD_NAMES: Partial<Record<PaymentType, string>> = {
  [PaymentType.CHECK]: 'payCompleteMsg.check',
  [PaymentType.BANKTRANSFER]: 'payCompleteMsg.bankT',
};

/**
 * Returns the texts for the end of a payment. Those for checks and bank transfers don't say that the order is paid, since the
 * money arrives later.
 * @param pageForm `CHECKOUT` if the check or transfer was not reported yet, otherwise `PAYMENTCENTER`
 * @param isPart whether a part is left to pay
 */
export function completionTexts(payMethod: PaymentType, pageForm?: string, isPart = false): CompletionTexts {
  const argument = OFFLINE_METHOD_NAMES[payMethod];
  if (!argument) {
    return { title: 'payCompleteMsg.thankPay', content: [isPart ? PART_PAID : 'payCompleteMsg.payInfo'], isPaid: true };
  }
  return pageForm === CHECKOUT
    ? { title: 'payCompleteMsg.thankShopping', content: ['payCompleteMsg.nextStep'], argument, isPaid: false }
    : { title: 'payCompleteMsg.review', content: ['payCompleteMsg.reviewTip1', 'PayResultMsg'], isPaid: false };
}
