import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { firstValueFrom, of } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { ToastHelper } from '../../../core/toast-helper';
import { OrderPageReturn } from '../shared/order-page-return.service';
import { ReplacementPlacement } from './replacement-placement.service';
import { ReplacementQuantities } from './replacement-quantities.service';

const toasts = { show: vi.fn(), showBottom: vi.fn() };
const orderPageReturn = { returnToOrder: vi.fn(), onRefused: vi.fn() };

const provide = (rest: object) =>
  TestBed.configureTestingModule({
    providers: [
      ReplacementPlacement,
      ReplacementQuantities,
      { provide: ReplacementRest, useValue: rest },
      { provide: ToastHelper, useValue: toasts },
      { provide: OrderPageReturn, useValue: orderPageReturn },
      { provide: ModalController, useValue: {} },
      { provide: LoadingController, useValue: { create: async () => ({ present: vi.fn(), dismiss: vi.fn() }) } },
    ],
  });

it.each([[{}], [{ message: 'orderDetail' }], [{ login: 'orderDetail' }]])(
  'returns to the order when the server has placed it with its replacements: %j',
  async (response) => {
    provide({ checkReplacement: () => of({ state: 0 }), confirmReplacement: () => of(response) });
    TestBed.inject(ReplacementPlacement).place('7', 1, vi.fn());
    await vi.waitFor(() => expect(orderPageReturn.returnToOrder).toHaveBeenCalledWith('7'));
    expect(orderPageReturn.onRefused).not.toHaveBeenCalled();
  },
);

it('accepts an empty response to a changed quantity', async () => {
  provide({ selectReplacement: () => of(null) });
  const quantities = TestBed.inject(ReplacementQuantities);
  quantities.requestQty({ id: 5, qty: 1 }, 3);
  expect(await firstValueFrom(quantities.settled$)).toEqual({ id: 5, qty: 3, isAsRequested: true });
  expect(toasts.showBottom).not.toHaveBeenCalled();
});
