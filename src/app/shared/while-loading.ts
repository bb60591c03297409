import type { LoadingController } from '@ionic/angular/loading-controller';
import { defer, finalize, Observable } from 'rxjs';

/** Covers the screen with a loading indicator while the request runs, however it ends. */
export function whileLoading<T>(indicators: LoadingController, request: Observable<T>): Observable<T> {
  return defer(() => {
    const shown = indicators.create().then(async (indicator) => {
      await indicator.present();
      return indicator;
    });
    // one that is still on its way would stay for good
    return request.pipe(finalize(() => void shown.then((indicator) => indicator.dismiss())));
  });
}
