import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ResponseState } from '../../core/response-state';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { ToastHelper } from '../../core/toast-helper';
import { CheckoutContent } from './checkout-content.service';
import { ShippingChoice } from './shipping-choice.service';

function createContent(rest: Partial<Record<keyof CheckOutRest, unknown>>): CheckoutContent {
  const checkCart = () => of({ res: { state: ResponseState.Success }, address: { id: 7 } });
  const loadCheckoutItems = () => of({ zvPageData: { datas: [{}] } });
  TestBed.configureTestingModule({
    providers: [
      CheckoutContent,
      ShippingChoice,
      { provide: CheckOutRest, useValue: { checkCart, loadCheckoutItems, ...rest } },
      { provide: ToastHelper, useValue: Object.create(ToastHelper.prototype) },
    ],
  });
  return TestBed.inject(CheckoutContent);
}

it('loads the current costs with the same shipping discount as the shown ones', () => {
  const rebateIds: unknown[] = [];
  const content = createContent({
    shippingMethodList: ({ rebateId }: { rebateId?: number }) => {
      rebateIds.push(rebateId);
      return of({ totalPrice: {}, cheapestRebateId: 77 });
    },
  });
  content.load('first-load');
  content.fetchCosts().subscribe();
  content.load('invalidated');
  content.fetchCosts().subscribe();
  expect(rebateIds).toEqual([undefined, undefined, 77, 77]);
});

it('adds nothing to the total for a shipping method without a fee', () => {
  const zvShippingMethod = [{ deliveryId: 17, status: { embargo: true } }];
  const content = createContent({ shippingMethodList: () => of({ totalPrice: {}, zvShippingMethod }) });
  content.load('first-load');
  expect(TestBed.inject(ShippingChoice).needInfo?.shippingMethodList[0].fee).toBe(0);
});

it('asks for an address if the server accepts the cart of a customer who has none', () => {
  const content = createContent({ checkCart: () => of({ res: { state: ResponseState.Success }, address: null }) });
  const states: ResponseState[] = [];
  content.refused$.subscribe(({ res }) => states.push(res.state));
  content.load('first-load');
  expect(states).toEqual([ResponseState.ShipAddressInvalid]);
});
