import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing, reading, withDefault, withoutErrorToast } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { CouponOptions, CouponPageResult } from '../records/coupon';
import { CouponClaim, CouponQuery } from '../records/requests';
import { ApiResult } from '../response-state';
import { CustomerId, Id } from './session-params';

@Injectable({ providedIn: 'root' })
export class CouponRest {
  private readonly http = inject(HttpService);

  findPageCouponsByCondition(
    page: number,
    customerId: CustomerId,
    currencyId: number,
    condition: Id,
  ): Observable<CouponPageResult> {
    return this.http.get(withDefault(reading`coupon/findPageCouponsByCondition`, {}), {
      page,
      customerId,
      currencyId,
      condition,
    });
  }

  bandFacebookCoupon(couponCode: string, customerId: CustomerId): Observable<ApiResult> {
    return this.http.get(changing`coupon/bandFacebookCoupon`, { couponCode, customerId });
  }

  recordGetCoupon(couponCode: string, customerId: CustomerId): Observable<unknown> {
    return this.http.get(withoutErrorToast(changing`coupon/recordGetCoupon`), { couponCode, customerId });
  }

  bandingCoupon(request: CouponClaim): Observable<ApiResult> {
    return this.http.post(changing`coupon/bandingCoupon`, request);
  }

  getNewPlatformCoupons(query: CouponQuery): Observable<CouponOptions> {
    return this.http.get(withDefault(reading`coupon/getNewPlatformCoupons`, {}), { ...query });
  }
}
