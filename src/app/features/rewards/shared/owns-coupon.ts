import { map, Observable } from 'rxjs';
import { CouponClassify } from '../../../core/records/coupon';
import { CouponRest } from '../../../core/rest/coupon-rest';
import { ClientInfo } from '../../../core/session/client-info';

/** Whether the customer has got this coupon: asked when the answer to a claim was lost. */
export function ownsCoupon(rest: CouponRest, code: string): Observable<boolean> {
  const { customerId, currencyId } = ClientInfo.instance;
  const wanted = code.trim().toUpperCase();
  return rest
    .findPageCouponsByCondition(1, customerId, currencyId, CouponClassify.NewlyObtained)
    .pipe(
      map(
        ({ couponViewAppPage: page }) => !!page?.datas?.some(({ couponCode }) => couponCode.toUpperCase() === wanted),
      ),
    );
}
