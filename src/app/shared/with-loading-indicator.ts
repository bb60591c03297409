import type { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, defer, dematerialize, finalize, materialize, Observable } from 'rxjs';

/**
 * Covers the screen with a loading indicator until the request has emitted, failed or been cancelled. Emits after the
 * indicator is closed, so that the focus is right when the caller then opens or closes a screen.
 */
export function withLoadingIndicator<T>(indicators: LoadingController, request: Observable<T>): Observable<T> {
  return defer(() => {
    const shown = indicators
      .create({ htmlAttributes: { 'aria-label': 'loading...'.zvtranslate() } })
      .then(async (indicator) => {
        await indicator.present();
        return indicator;
      });
    // waits until the indicator is shown: before that it can't be closed
    const hide = () => shown.then((indicator) => indicator.dismiss());
    return request.pipe(
      materialize(),
      concatMap((event) => hide().then(() => event)),
      dematerialize(),
      finalize(() => void hide()),
    );
  });
}
