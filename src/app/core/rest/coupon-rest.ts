import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint, withDefault, withoutErrorToast, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { CouponOptions, CouponPageResult } from '../records/coupon';
import { CouponClaim, CouponQuery } from '../records/requests';
import { ApiResult } from '../response-state';
import { CustomerId, Id } from './session-params';

@Injectable({ providedIn: 'root' })
export class CouponRest {
  private readonly http = inject(HttpService);

  /** Returns the customer's coupons on one tab of the coupon page. `condition`: the tab, a `CouponClassify`. */
  findPageCouponsByCondition(
    page: number,
    customerId: CustomerId,
    currencyId: number,
    condition: Id,
  ): Observable<CouponPageResult> {
    return this.http.get(withDefault(readEndpoint`coupon/findPageCouponsByCondition`, {}), {
      page,
      customerId,
      currencyId,
      condition,
    });
  }

  /** Adds an advertised coupon to the customer's coupons. */
  bandFacebookCoupon(couponCode: string, customerId: CustomerId): Observable<ApiResult> {
    return this.http.get(writeEndpoint`coupon/bandFacebookCoupon`, { couponCode, customerId });
  }

  /** Reports that an advertised coupon was added. */
  recordGetCoupon(couponCode: string, customerId: CustomerId): Observable<unknown> {
    return this.http.get(withoutErrorToast(writeEndpoint`coupon/recordGetCoupon`), { couponCode, customerId });
  }

  /** Adds the coupon with this code to the customer's coupons. */
  bandingCoupon(request: CouponClaim): Observable<ApiResult> {
    return this.http.post(writeEndpoint`coupon/bandingCoupon`, request);
  }

  /** Returns the coupons and gift cards that can be used for an order. */
  getNewPlatformCoupons(query: CouponQuery): Observable<CouponOptions> {
    return this.http.get(withDefault(readEndpoint`coupon/getNewPlatformCoupons`, {}), { ...query });
  }
}
