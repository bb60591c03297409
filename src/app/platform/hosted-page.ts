import { InAppBrowser } from '@capacitor/inappbrowser';
import { Observable } from 'rxjs';
import { closeInAppBrowser, openInWebView } from './browser';
import { isNative } from './device';
import { inCurrentZone } from './in-current-zone';

/**
 * On subscription, opens a page of the shop in a window above the app. Emits the URL of each page that has loaded there.
 * Completes when the customer closes the window, or if it can't be opened. Unsubscribing closes it.
 */
export function openAndWatchPage(url: string): Observable<string> {
  return isNative() ? watchInWebView(url) : watchInFrame(url);
}

/** On subscription, opens a web view. Emits each URL that has loaded there until it closes. Unsubscribing closes it. */
function watchInWebView(url: string): Observable<string> {
  return new Observable((observer) => {
    const listeners = [
      InAppBrowser.addListener(
        'browserPageNavigationCompleted',
        inCurrentZone(({ url: loadedUrl }) => loadedUrl && observer.next(loadedUrl)),
      ),
      InAppBrowser.addListener(
        'browserClosed',
        inCurrentZone(() => observer.complete()),
      ),
    ];
    Promise.all(listeners)
      .then(() => openInWebView(url))
      .catch((error) => {
        console.warn('The window did not open:', error);
        observer.complete();
      });
    return () => {
      for (const listener of listeners) void listener.then((handle) => handle.remove());
      void closeInAppBrowser();
    };
  });
}

/** On subscription, opens a frame. Emits the URLs that it posts as messages until it closes. Unsubscribing closes it. */
function watchInFrame(src: string): Observable<string> {
  return new Observable((observer) => {
    const dialog = document.createElement('dialog');
    dialog.style.cssText =
      'box-sizing: border-box; width: 100%; max-width: none; height: 100%; max-height: none; padding: 0; border: 0';
    const closeButton = Object.assign(document.createElement('button'), {
      textContent: '✕',
      ariaLabel: 'Close window'.zvtranslate(),
    });
    closeButton.style.cssText = 'display: block; width: 44px; height: 44px; background: none; font-size: 20px';
    closeButton.onclick = () => dialog.close();
    const frame = Object.assign(document.createElement('iframe'), { src, title: 'Payment'.zvtranslate() });
    frame.style.cssText = 'display: block; width: 100%; height: calc(100% - 44px); border: 0';
    const onMessage = inCurrentZone(({ source, data }: MessageEvent) => {
      if (source === frame.contentWindow && typeof data?.loaded === 'string') observer.next(data.loaded);
    });
    window.addEventListener('message', onMessage);
    dialog.addEventListener(
      'close',
      inCurrentZone(() => observer.complete()),
    );
    dialog.append(closeButton, frame);
    document.body.append(dialog);
    dialog.showModal();
    return () => {
      window.removeEventListener('message', onMessage);
      dialog.remove();
    };
  });
}
