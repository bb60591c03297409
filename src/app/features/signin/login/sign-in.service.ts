import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, filter, Observable } from 'rxjs';
import { LoginResult } from '../../../core/records/sign-in';
import { SessionBegin, SessionBeginOptions } from '../../../core/session/session-begin.service';
import { ToastHelper } from '../../../core/toast-helper';
import { SubmitGuard } from '../../../shared/request-guards';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';

/** The road that all sign-ins take, whichever form or network they come from. */
@Injectable({ providedIn: 'root' })
export class SignInService {
  private readonly loadingCtrl = inject(LoadingController);
  private readonly session = inject(SessionBegin);
  private readonly toasts = inject(ToastHelper);
  private readonly guard = new SubmitGuard();

  /**
   * Asks the shop and, when it agrees, begins the session. The answer comes after that; until then the screen is covered
   * and no other sign-in can start.
   */
  signIn(request: Observable<LoginResult>, start: SessionBeginOptions): Observable<LoginResult> {
    const whole = request.pipe(
      filter((answer) => !!answer || void this.toasts.show('System error!')),
      concatMap(async (answer) => {
        if (answer.loginInfo) await this.session.begin(answer, start);
        // nothing has begun without her record, and she can try again
        if (answer.loginInfo && !answer.customer) void this.toasts.show('System error!');
        return answer;
      }),
    );
    return this.guard.exhaust(withLoadingIndicator(this.loadingCtrl, whole));
  }
}
