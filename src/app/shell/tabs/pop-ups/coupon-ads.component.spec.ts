import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ResponseState } from '../../../core/response-state';
import { ClientInfo } from '../../../core/session/client-info';
import { AppEvent } from '../../../core/session/event-bus';
import { ToastHelper } from '../../../core/toast-helper';
import { CouponAdsComponent } from './coupon-ads.component';

let fixture: ComponentFixture<CouponAdsComponent>;
let server: HttpTestingController;

const picture = () => fixture.nativeElement.querySelector('img[alt=BEADS5]') as HTMLImageElement;
const claimRequests = () => server.match(({ url }) => url.includes('bandFacebookCoupon'));

function tap(): void {
  picture().click();
  fixture.detectChanges();
}

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideIonicAngular()],
  });
  server = TestBed.inject(HttpTestingController);
  fixture = TestBed.createComponent(CouponAdsComponent);
  fixture.componentInstance.ads = {
    img: 'head.webp',
    bgColor: 'white',
    textColor: 'black',
    coupons: [{ img: 'open.svg', activeImg: 'claimed.svg', code: 'BEADS5' }],
  };
  ClientInfo.instance.customer = { id: 7, firstName: 'Ann', lastName: 'Lee', email: 'ann@example.com' };
  fixture.detectChanges();
});

test('lets the customer claim a coupon again after a refusal, but not after a success', () => {
  const toast = vi.spyOn(ToastHelper.prototype, 'show').mockResolvedValue();
  tap();
  tap();
  const [first, ...more] = claimRequests();
  expect(more).toEqual([]);
  first.flush({ state: ResponseState.CouponNotEligible });
  expect(toast.mock.calls[0][0]).toBe("Sorry,you're not eligible to use this coupon.");

  fixture.detectChanges();
  tap();
  claimRequests()[0].flush({ state: ResponseState.Success });
  fixture.detectChanges();
  expect(picture().src).toContain('claimed.svg');
  tap();
  expect(claimRequests()).toEqual([]);
  server.expectOne(({ url }) => url.includes('recordGetCoupon'));
});

test('reloads the home page and claims no coupon when a visitor signs in', () => {
  const reload = vi.fn();
  ClientInfo.instance.zvEvent.register(AppEvent.Home_Reload, reload);
  vi.spyOn(fixture.componentInstance, 'checkLogin').mockImplementation((callback) => callback(true));
  tap();
  expect(reload).toHaveBeenCalledOnce();
  expect(claimRequests()).toEqual([]);
});
