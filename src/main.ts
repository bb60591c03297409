import { bootstrapApplication } from '@angular/platform-browser';
import { guardTaps } from './app/core/taps';
import { BrowserOpener } from './app/core/util/browser-opener';
import { loadIcons } from './app/shared/icon/sprite';
import { AppComponent } from './app/shell/app.component';
import { appConfig } from './app/shell/app.config';
import { productDetail } from './app/shell/app.routes';

// before anybody else hears a tap
guardTaps();
BrowserOpener.takeLinks();
void loadIcons();

bootstrapApplication(AppComponent, appConfig)
  .then(prepareWhatComesNext)
  .catch((error) => console.error(error));

/** What only later screens need doesn't hold up the first one. */
function prepareWhatComesNext(): void {
  const link = document.createElement('link');
  Object.assign(link, { rel: 'stylesheet', href: 'desk.css' });
  document.head.append(link);
  document.addEventListener('load', firstGoods, true);
}

/** Until a product shows, the first screen has the line and the processor to itself. Most customers then open one. */
function firstGoods({ target }: Event): void {
  if (!(target as Element).closest?.('app-product-card')) return;
  document.removeEventListener('load', firstGoods, true);
  productDetail().catch(() => undefined);
}
