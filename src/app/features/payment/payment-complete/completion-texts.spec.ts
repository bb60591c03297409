import { PaymentType } from '../../../core/records/payment';
import { completionTexts } from './completion-texts';

it.each([
  [PaymentType.PAYPAL, 'checkout', 'payCompleteMsg.thankPay', true],
  [PaymentType.CHECK, 'checkout', 'payCompleteMsg.thankShopping', false],
  [PaymentType.BANKTRANSFER, 'checkout', 'payCompleteMsg.thankShopping', false],
  [PaymentType.CHECK, 'paymentcenter', 'payCompleteMsg.review', false],
  [PaymentType.BANKTRANSFER, undefined, 'payCompleteMsg.review', false],
])('shows the texts for payment method %s opened from "%s": %s', (method, pageForm, title, isPaid) => {
  expect(completionTexts(method, pageForm)).toMatchObject({ title, isPaid });
});
