import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, filter, Observable } from 'rxjs';
import { LoginResult } from '../../../core/records/sign-in';
import { SessionBegin, SessionStart } from '../../../core/session/session-begin.service';
import { ToastHelper } from '../../../core/toast-helper';
import { TapGuard } from '../../../shared/latest';
import { whileLoading } from '../../../shared/while-loading';

/** The road that all sign-ins take, whichever form or network they come from. */
@Injectable({ providedIn: 'root' })
export class SignInService {
  private readonly loadingCtrl = inject(LoadingController);
  private readonly session = inject(SessionBegin);
  private readonly toasts = inject(ToastHelper);
  private readonly guard = new TapGuard();

  /**
   * Asks the shop and, when it agrees, begins the session. The answer comes after that; until then the screen is covered
   * and no other sign-in can start.
   */
  by(request: Observable<LoginResult>, start: SessionStart): Observable<LoginResult> {
    const whole = request.pipe(
      filter((answer) => !!answer || void this.toasts.show('System error!')),
      concatMap(async (answer) => {
        if (answer.loginInfo) await this.session.begin(answer, start);
        // nothing has begun without her record, and she can try again
        if (answer.loginInfo && !answer.customer) void this.toasts.show('System error!');
        return answer;
      }),
    );
    return this.guard.once(whileLoading(this.loadingCtrl, whole));
  }
}
