import { bootstrapApplication } from '@angular/platform-browser';
import { ignoreDoubleTaps } from './app/core/double-taps';
import { firstProductShown, watchForFirstProduct } from './app/core/first-product-shown';
import { BrowserOpener } from './app/core/util/browser-opener';
import { loadIcons } from './app/shared/icon/sprite';
import { AppComponent } from './app/shell/app.component';
import { appConfig } from './app/shell/app.config';
import { productDetail } from './app/shell/app.routes';

// before anybody else hears a tap
ignoreDoubleTaps();
BrowserOpener.interceptLinks();
watchForFirstProduct();
// not from here: to note where a request comes from, a browser reads all of the script around it once more
queueMicrotask(() => void loadIcons());

bootstrapApplication(AppComponent, appConfig).catch((error) => console.error(error));

void firstProductShown.then(() => {
  void import('./app/shell/restore-focus').then(({ restoreFocus: keepPlace }) => keepPlace()).catch(() => undefined);
  // the first question of the app must not wait for it
  void import('@ionic/angular/modal-controller').catch(() => undefined);
  // only later screens need this style sheet
  const link = document.createElement('link');
  Object.assign(link, { rel: 'stylesheet', href: 'later.css' });
  document.head.append(link);
  // most customers open a product next
  productDetail().catch(() => undefined);
});
