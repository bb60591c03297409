import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ResponseState } from '../../core/response-state';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { ToastHelper } from '../../core/toast-helper';
import { CheckoutContent } from './checkout-content.service';
import { ShippingChoice } from './shipping-choice.service';

it('loads the current costs with the same shipping discount as the shown ones', () => {
  const rebateIds: unknown[] = [];
  const rest = {
    checkCart: () => of({ res: { state: ResponseState.Success }, address: { id: 7 } }),
    loadCheckoutItems: () => of({ zvPageData: { datas: [{}] } }),
    shippingMethodList: ({ rebateId }: { rebateId?: number }) => {
      rebateIds.push(rebateId);
      return of({ totalPrice: {}, cheapestRebateId: 77 });
    },
  };
  TestBed.configureTestingModule({
    providers: [
      CheckoutContent,
      ShippingChoice,
      { provide: CheckOutRest, useValue: rest },
      { provide: ToastHelper, useValue: Object.create(ToastHelper.prototype) },
    ],
  });
  const content = TestBed.inject(CheckoutContent);
  content.load('first-load');
  content.fetchCosts().subscribe();
  content.load('invalidated');
  content.fetchCosts().subscribe();
  expect(rebateIds).toEqual([undefined, undefined, 77, 77]);
});
