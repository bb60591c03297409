import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, of } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { ToastHelper } from '../../../core/toast-helper';
import { Mutation } from '../../../shared/mutation';
import { ORDER_CHANGED_TEXT } from '../shared/codes';
import { OrderPageReturn } from '../shared/order-page-return.service';

/** Value of a response. As `message` it means success, as `login` that the customer has to sign in again. */
const ORDER_DETAIL = 'orderDetail';
/** The app's own value of `message` if a replacement is no longer available. */
const NOT_PLACEABLE = 'not placeable';

/** Places the order with its replacements, if the server confirms that they are still available. */
@Injectable()
export class ReplacementPlacement {
  readonly placing = new Mutation();

  private readonly rest = inject(ReplacementRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly toasts = inject(ToastHelper);
  private readonly orderPageReturn = inject(OrderPageReturn);
  private readonly loadingCtrl = inject(LoadingController);

  /**
   * Places the order and returns to its page. If the server refuses, shows a message or, if required, the sign-in form. If
   * it refuses because the order is already settled, also returns to its page.
   * @param reloadCart called after the message if a replacement is no longer available
   */
  place(orderId: string, shippingMethodId: number, reloadCart: () => void): void {
    const { rest } = this;
    // the arguments for ports, company and taxes stay empty
    const request = rest
      .checkReplacement(orderId)
      .pipe(
        concatMap((response) =>
          response?.state === 0
            ? rest.confirmReplacement(orderId, shippingMethodId, '', '', '', '', 0, '')
            : of({ message: NOT_PLACEABLE, login: undefined }),
        ),
      );
    this.placing.run(request, {
      loading: this.loadingCtrl,
      isSuccess: (response) => !!response && (!response.message || response.message === ORDER_DETAIL),
      onSuccess: () => this.orderPageReturn.returnToOrder(orderId),
      onRefused: ({ message, login }) =>
        this.orderPageReturn.onRefused(orderId, () =>
          message === NOT_PLACEABLE ? this.onOrderChanged(reloadCart) : this.onRefused(login),
        ),
      onUnknownOutcome: () => this.orderPageReturn.checkOutcome(orderId),
    });
  }

  private onOrderChanged(reloadCart: () => void): void {
    void this.toasts.show(ORDER_CHANGED_TEXT);
    reloadCart();
  }

  /** Opens the sign-in form if the response requires it, otherwise shows an error. */
  private onRefused(login?: string): void {
    if (login === ORDER_DETAIL) void openSignIn(this.modalCtrl, {});
    else void this.toasts.show('error.');
  }
}
