import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, of } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { ToastHelper } from '../../../core/toast-helper';
import { Change } from '../../../shared/change';
import { CHANGED } from '../pieces/codes';
import { Settled } from '../pieces/settled.service';

const PLACED = 'orderDetail';
const NOT_PLACEABLE = 'not placeable';

/** Orders what the customer has chosen instead. The shop looks first whether all of it is still to be had. */
@Injectable()
export class ReplacementPlacement {
  readonly placing = new Change();

  private readonly rest = inject(ReplacementRest);
  private readonly modals = inject(ModalController);
  private readonly toasts = inject(ToastHelper);
  private readonly settled = inject(Settled);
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
      cover: this.indicators,
      // whoever has to sign in again hears so only once the order itself says that it still waits
      isDone: (answer) => !!answer && answer.login !== PLACED && (!answer.message || answer.message === PLACED),
      done: () => this.settled.toOrder(orderId),
      refused: ({ message, login }) =>
        this.settled.refused(orderId, () => (message === NOT_PLACEABLE ? this.changed(look) : this.refused(login))),
      unclear: () => this.settled.lookUp(orderId),
    });
  }

  private changed(look: () => void): void {
    void this.toasts.show(CHANGED);
    look();
  }

  private refused(login?: string): void {
    if (login === PLACED) void openSignIn(this.modals, {});
    else void this.toasts.show('error.');
  }
}
