import { bootstrapApplication } from '@angular/platform-browser';
import { ignoreDoubleTaps } from './app/core/double-taps';
import { firstProductShown, watchForFirstProduct } from './app/core/first-product-shown';
import { BrowserOpener } from './app/core/util/browser-opener';
import { loadIcons } from './app/shared/icon/sprite';
import { AppComponent } from './app/shell/app.component';
import { appConfig } from './app/shell/app.config';
import { loadProductDetail } from './app/shell/app.routes';

// first, so that its listeners run before all others
ignoreDoubleTaps();
BrowserOpener.interceptLinks();
watchForFirstProduct();
// in a microtask: browsers record the script that starts a request, and would read this large one again for that
queueMicrotask(() => void loadIcons().catch(() => undefined));

bootstrapApplication(AppComponent, appConfig).catch((error) => console.error(error));

void firstProductShown.then(() => {
  void import('./app/shell/manage-focus').then(({ manageFocus }) => manageFocus()).catch(() => undefined);
  // loaded in advance, so that the first dialog opens without delay
  void import('@ionic/angular/modal-controller').catch(() => undefined);
  // only later screens need this style sheet
  const link = document.createElement('link');
  Object.assign(link, { rel: 'stylesheet', href: 'later.css' });
  document.head.append(link);
  // most customers open a product next
  loadProductDetail().catch(() => undefined);
});
