import { ResponseState } from '../../core/response-state';
import { outcomeOf } from './payment.page';

it('checks the amount due if a payment with credits returns 0 on a server where that can also be an error', () => {
  const { SystemError } = ResponseState;
  const outcomes = [SystemError, 0].map((errorState) => {
    ResponseState.SystemError = errorState;
    return outcomeOf({ state: 0 });
  });
  ResponseState.SystemError = SystemError;
  expect(outcomes).toEqual(['paid', 'unsaid']);
});
