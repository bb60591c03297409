import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, of } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { ToastHelper } from '../../../core/toast-helper';
import { Mutation } from '../../../shared/mutation';
import { ORDER_CHANGED_TEXT } from '../shared/codes';
import { ReplacementExit } from '../shared/replacement-exit.service';

const PLACED = 'orderDetail';
const NOT_PLACEABLE = 'not placeable';

/** Orders what the customer has chosen instead. The shop looks first whether all of it is still to be had. */
@Injectable()
export class ReplacementPlacement {
  readonly placing = new Mutation();

  private readonly rest = inject(ReplacementRest);
  private readonly modals = inject(ModalController);
  private readonly toasts = inject(ToastHelper);
  private readonly settled = inject(ReplacementExit);
  private readonly indicators = inject(LoadingController);

  /** @param look shows the cart as it is now */
  place(orderId: string, deliveryId: number, look: () => void): void {
    const { rest } = this;
    const request = rest
      .checkReplacement(orderId)
      .pipe(
        concatMap((answer) =>
          answer?.state === 0
            ? rest.confirmReplacement(orderId, deliveryId, '', '', '', '', 0, '')
            : of({ message: NOT_PLACEABLE, login: undefined }),
        ),
      );
    this.placing.run(request, {
      loading: this.indicators,
      // whoever has to sign in again hears so only once the order itself says that it still waits
      isSuccess: (answer) => !!answer && answer.login !== PLACED && (!answer.message || answer.message === PLACED),
      onSuccess: () => this.settled.returnToOrder(orderId),
      onRefused: ({ message, login }) =>
        this.settled.onRefused(orderId, () => (message === NOT_PLACEABLE ? this.changed(look) : this.refused(login))),
      onUnknownOutcome: () => this.settled.checkOutcome(orderId),
    });
  }

  private changed(look: () => void): void {
    void this.toasts.show(ORDER_CHANGED_TEXT);
    look();
  }

  private refused(login?: string): void {
    if (login === PLACED) void openSignIn(this.modals, {});
    else void this.toasts.show('error.');
  }
}
