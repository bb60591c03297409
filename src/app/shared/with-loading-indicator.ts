import type { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, defer, dematerialize, finalize, materialize, Observable } from 'rxjs';

/**
 * Covers the screen with a loading indicator while the request runs, however it ends. The answer comes when the indicator
 * has gone, so that what it opens or closes finds the focus in its place.
 */
export function withLoadingIndicator<T>(indicators: LoadingController, request: Observable<T>): Observable<T> {
  return defer(() => {
    const shown = indicators
      .create({ htmlAttributes: { 'aria-label': 'loading...'.zvtranslate() } })
      .then(async (indicator) => {
        await indicator.present();
        return indicator;
      });
    // one that is still on its way would stay for good
    const hide = () => shown.then((indicator) => indicator.dismiss());
    return request.pipe(
      materialize(),
      concatMap((event) => hide().then(() => event)),
      dematerialize(),
      finalize(() => void hide()),
    );
  });
}
