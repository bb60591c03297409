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

/** Until then the first screen has the line and the processor to itself. */
const START_TIME = 4000;

/** What only later screens need doesn't hold up the first one. Most customers then open a product. */
function prepareWhatComesNext(): void {
  const link = document.createElement('link');
  Object.assign(link, { rel: 'stylesheet', href: 'desk.css' });
  document.head.append(link);
  setTimeout(() => productDetail().catch(() => undefined), START_TIME);
}
