import { map, Observable } from 'rxjs';
import { CouponClassify } from '../../../core/records/coupon';
import { CouponRest } from '../../../core/rest/coupon-rest';
import { ClientInfo } from '../../../core/session/client-info';

/** Requests the customer's newly added coupons, and emits whether this one is among them. */
export function ownsCoupon(rest: CouponRest, code: string): Observable<boolean> {
  const { customerId, currencyId } = ClientInfo.instance;
  const normalizedCode = code.trim().toUpperCase();
  return rest
    .findPageCouponsByCondition(1, customerId, currencyId, CouponClassify.NewlyObtained)
    .pipe(
      map(
        ({ couponViewAppPage: page }) =>
          !!page?.datas?.some(({ couponCode }) => couponCode.toUpperCase() === normalizedCode),
      ),
    );
}
