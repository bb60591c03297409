import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of, throwError } from 'rxjs';
import { CouponOption } from '../../../core/records/coupon';
import { CouponRest } from '../../../core/rest/coupon-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { ZvCashCouponPage } from './zv-cash-coupon.component';

const coupon = (couponCode: string, couponValue: number, checked = false) =>
  ({ couponCode, couponValue, checked, enable: true, couponType: 'Coupon' }) as CouponOption;

/** The shop proposes the first coupon each time. */
const proposal = () => ({ couponOptions: [coupon('A', 20, true), coupon('B', 20.01)] });

function open(inputs: Partial<ZvCashCouponPage>) {
  const rest = { getNewPlatformCoupons: vi.fn(() => of(proposal())) };
  TestBed.resetTestingModule().configureTestingModule({
    providers: [provideRouter([]), provideIonicAngular(), { provide: CouponRest, useValue: rest }],
  });
  const fixture = TestBed.createComponent(ZvCashCouponPage);
  const page = fixture.componentInstance;
  const told: string[] = [];
  page.selectCoupon.subscribe(({ data }) => told.push(data.map(({ couponCode }) => couponCode).join('')));
  page.editCash.subscribe((isUsed) => told.push(isUsed ? 'cash' : 'no cash'));
  const set = (changes: Partial<ZvCashCouponPage>) => {
    for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
  };
  set({ zvProductAmount: 15, selectedProductAmount: 5, balance: 3, ...inputs });
  return { page, rest, set, told, tap: (i: number) => page.toggleCoupon(page.coupons[i]) };
}

it("keeps to the customer's choice, from the cart to the checkout", () => {
  const cart = open({ isCart: true });
  expect(cart.told).toEqual(['A']);
  cart.tap(0);
  cart.page.onCash();
  cart.set({ zvProductAmount: 30 });
  expect(cart.told).toEqual(['A', '', 'no cash', '']);
  const { isUseCash } = ClientInfo.instance;
  const checkout = open({ isCheckout: true, needAmount: 50, isUseCash });
  expect(checkout.told).toEqual(['']);
  // switched on another page meanwhile
  ClientInfo.instance.isUseCash = true;
  checkout.set({ zvProductAmount: 30 });
  expect(checkout.told).toEqual(['', 'cash', '']);
  // another order has nothing to do with it
  const payment = open({ isPayment: true, orderId: 7, choice: {} });
  payment.tap(1);
  expect(payment.told).toEqual(['A', 'no cash', 'B']);
  expect(ClientInfo.instance.ckCouponCode).toEqual([]);
});

it('spares the cash balance while coupons pay for more than everything', () => {
  const { page, tap, told } = open({ isCart: true });
  // they pay for exactly everything
  page.onCash();
  expect([page.canSwitchCash, told]).toEqual([false, ['A']]);
  tap(1);
  page.onCash();
  tap(0);
  expect(told).toEqual(['A', 'no cash', 'B', 'cash', 'A']);
  tap(0);
  page.onCash();
  tap(1);
  tap(1);
  expect(told.slice(5)).toEqual(['', 'no cash', 'B', '']);
});

it('takes what the customer ticks in the full list, though the shop answers anew meanwhile', async () => {
  const { page, told, set } = open({ isCart: true });
  const list = page.coupons;
  vi.spyOn(page['modalCtrl'], 'create').mockImplementation(async () => {
    set({ zvProductAmount: 30 });
    Object.assign(list[0], { checked: false });
    Object.assign(list[1], { checked: true });
    return { onWillDismiss: async () => ({}), present: async () => undefined } as unknown as HTMLIonModalElement;
  });
  await page.moreCoupons();
  expect([told.at(-1), page.listed.length]).toEqual(['B', 1]);
});

it('uses a code that the customer typed, and keeps what it has when the shop does not answer', () => {
  const { page, rest, told } = open({ isCart: true });
  page.addCoupon(' b ');
  expect([told.at(-1), page.loadComplete]).toEqual(['B', true]);
  rest.getNewPlatformCoupons.mockReturnValueOnce(throwError(() => ({ fatal: true })));
  page.load('invalidated');
  expect([page.loadComplete, page.checkedCouponTotalAmount]).toEqual([false, 20.01]);
});
