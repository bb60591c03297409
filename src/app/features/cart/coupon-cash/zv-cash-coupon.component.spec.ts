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

/** Response of the server, which proposes the first coupon each time. */
const proposal = () => ({ couponOptions: [coupon('A', 20, true), coupon('B', 20.01)] });

function open(inputs: Partial<ZvCashCouponPage>) {
  const rest = { getNewPlatformCoupons: vi.fn(() => of(proposal())) };
  TestBed.resetTestingModule().configureTestingModule({
    providers: [provideRouter([]), provideIonicAngular(), { provide: CouponRest, useValue: rest }],
  });
  const fixture = TestBed.createComponent(ZvCashCouponPage);
  const page = fixture.componentInstance;
  const emitted: string[] = [];
  page.selectCoupon.subscribe(({ data }) => emitted.push(data.map(({ couponCode }) => couponCode).join('')));
  page.editCash.subscribe((isUsed) => emitted.push(isUsed ? 'cash' : 'no cash'));
  const set = (changes: Partial<ZvCashCouponPage>) => {
    for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
  };
  set({ zvProductAmount: 15, selectedProductAmount: 5, balance: 3, ...inputs });
  return { page, rest, set, emitted, tap: (i: number) => page.toggleCoupon(page.coupons[i]) };
}

it("keeps the customer's choice of coupons and cash from the cart to the checkout, but not for other orders", () => {
  const cart = open({ isCart: true });
  expect(cart.emitted).toEqual(['A']);
  cart.tap(0);
  cart.page.onCash();
  cart.set({ zvProductAmount: 30 });
  expect(cart.emitted).toEqual(['A', '', 'no cash', '']);
  const { isUseCash } = ClientInfo.instance;
  const checkout = open({ isCheckout: true, needAmount: 50, isUseCash });
  expect(checkout.emitted).toEqual(['']);
  // switched on another page
  ClientInfo.instance.isUseCash = true;
  checkout.set({ zvProductAmount: 30 });
  expect(checkout.emitted).toEqual(['', 'cash', '']);
  // the payment page has its own choice
  const payment = open({ isPayment: true, orderId: 7, choice: {} });
  payment.tap(1);
  expect(payment.emitted).toEqual(['A', 'no cash', 'B']);
  expect(ClientInfo.instance.ckCouponCode).toEqual([]);
});

it('switches the cash balance off while the coupons are worth more than the goods', () => {
  const { page, tap, emitted } = open({ isCart: true });
  // the coupon is worth as much as the goods
  page.onCash();
  expect([page.canSwitchCash, emitted]).toEqual([false, ['A']]);
  tap(1);
  page.onCash();
  tap(0);
  expect(emitted).toEqual(['A', 'no cash', 'B', 'cash', 'A']);
  tap(0);
  page.onCash();
  tap(1);
  tap(1);
  expect(emitted.slice(5)).toEqual(['', 'no cash', 'B', '']);
});

it('keeps what the customer selects in the full list if the coupons are reloaded meanwhile', async () => {
  const { page, emitted, set } = open({ isCart: true });
  const list = page.coupons;
  vi.spyOn(page['modalCtrl'], 'create').mockImplementation(async () => {
    set({ zvProductAmount: 30 });
    Object.assign(list[0], { checked: false });
    Object.assign(list[1], { checked: true });
    return { onWillDismiss: async () => ({}), present: async () => undefined } as unknown as HTMLIonModalElement;
  });
  await page.moreCoupons();
  expect([emitted.at(-1), page.shownCoupons.length]).toEqual(['B', 1]);
});

it('selects a coupon whose code was added, and selects none while the coupons for the order are unknown', async () => {
  const { page, rest, emitted, set } = open({ isCart: true });
  rest.getNewPlatformCoupons.mockReturnValueOnce(throwError(() => ({ fatal: true })));
  page.addCoupon(' b ');
  await page.options.finished;
  expect([emitted.at(-1), page.loadComplete, page.isUnfolded]).toEqual(['', false, true]);
  await page.load('first-load');
  expect([emitted.at(-1), page.loadComplete]).toEqual(['B', true]);
  // the order has not changed
  rest.getNewPlatformCoupons.mockReturnValueOnce(throwError(() => ({ fatal: true })));
  set({ answer: {} });
  await page.options.finished;
  expect([emitted.at(-1), page.checkedCouponTotalAmount]).toEqual(['B', 20.01]);
});

it('selects a coupon added by the code that is shown instead of its own, although another was chosen before', async () => {
  const { page, rest, emitted, tap } = open({ isCart: true });
  tap(0);
  tap(0);
  const shared = { ...coupon('B', 30), facebookCode: 'Summer5' };
  rest.getNewPlatformCoupons.mockReturnValueOnce(of({ couponOptions: [coupon('A', 20, true), shared] }));
  page.addCoupon('SUMMER5');
  await page.options.finished;
  expect([emitted.at(-1), page.shownCoupons.map(({ couponCode }) => couponCode)]).toEqual(['B', ['A', 'B']]);
});

it('selects the proposed coupons also if one has no amount', async () => {
  const { page, rest, emitted } = open({ isCart: true });
  const couponOptions = [{ ...coupon('A', 0, true), couponValue: undefined! }, coupon('B', 5)];
  rest.getNewPlatformCoupons.mockReturnValueOnce(of({ couponOptions }));
  await page.load('first-load');
  expect([emitted, page.checkedCouponTotalAmount]).toEqual([['A', 'A'], 0]);
});
