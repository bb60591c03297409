import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, filter, Observable } from 'rxjs';
import { LoginResult } from '../../../core/records/sign-in';
import { SessionBegin, SessionBeginOptions } from '../../../core/session/session-begin.service';
import { ToastHelper } from '../../../core/toast-helper';
import { SubmitGuard } from '../../../shared/request-guards';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';

/** Sends all sign-in and registration requests. */
@Injectable({ providedIn: 'root' })
export class SignInService {
  private readonly loadingCtrl = inject(LoadingController);
  private readonly sessionBegin = inject(SessionBegin);
  private readonly toasts = inject(ToastHelper);
  private readonly submitGuard = new SubmitGuard();

  /**
   * Sends a sign-in or registration request under a loading indicator. If the server accepts it, begins the session. Then
   * emits the response, also that of a refusal. If the response is empty, shows an error and emits nothing.
   */
  signIn(request: Observable<LoginResult>, beginOptions: SessionBeginOptions): Observable<LoginResult> {
    const signInAndBegin = request.pipe(
      filter((result) => !!result || void this.toasts.show('System error!')),
      concatMap(async (result) => {
        if (result.loginInfo) await this.sessionBegin.begin(result, beginOptions);
        // without the customer's record, no session has begun
        if (result.loginInfo && !result.customer) void this.toasts.show('System error!');
        return result;
      }),
    );
    return this.submitGuard.exhaust(withLoadingIndicator(this.loadingCtrl, signInAndBegin));
  }
}
